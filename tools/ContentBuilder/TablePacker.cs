/*
 * Packs tables written as text into binary files, and describes them all in one XML file. Pack
 * sorts the tables, puts a list of their names in front, and takes each through Table.Read, which
 * checks it line by line, and Write, which lays out its bytes. A file holds a head, the heads of
 * its indexes, the indexes, the records, and last the texts and lists that the fields point to.
 * The Writers take byte order and encoding from the table, so Write comes only after the whole
 * table is read.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace ContentBuilder;

/// <summary>
/// Turns tables that people write into a set that the client's scripts read. A table is a text of this kind; <c>@</c> lines may be left out:
/// <code>
/// # What the shop sells.
/// @index name
/// name:string | price:int32 | colors:uint8[] | size:float[3]
/// hat         | 120         | 3 5            | 1 0.5 1
/// </code>
/// File 0 of a set lists the names of the others.
/// </summary>
internal static partial class TablePacker
{
    public const string SetFile = "GameScheme.dsr";
    private const string ListName = "tables";
    private const uint Magic = 0xffeeddbb;
    /// <summary>
    /// The head is 4 + 4 + 2 + 4 + 4 bytes and the 33 of the digest, 51 together; an index's head
    /// is three numbers of 4. Write relies on these sums for its offsets, so they must change along
    /// with what it writes.
    /// </summary>
    private const int HeadSize = 51, IndexHeadSize = 12, DigestSize = 33, OffsetSize = 4;

    /// <summary>How each kind of number is read and how many bytes it takes; its array type is named after it.</summary>
    private static readonly Dictionary<string, (int Width, Func<string, ulong> Bits)> Numbers = new()
    {
        ["int8"] = (1, text => (ulong)sbyte.Parse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture)),
        ["int16"] = (2, text => (ulong)short.Parse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture)),
        ["int32"] = (4, text => (ulong)int.Parse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture)),
        ["int64"] = (8, text => (ulong)long.Parse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture)),
        ["uint8"] = (1, text => byte.Parse(text, NumberStyles.None, CultureInfo.InvariantCulture)),
        ["uint16"] = (2, text => ushort.Parse(text, NumberStyles.None, CultureInfo.InvariantCulture)),
        ["uint32"] = (4, text => uint.Parse(text, NumberStyles.None, CultureInfo.InvariantCulture)),
        ["uint64"] = (8, text => ulong.Parse(text, NumberStyles.None, CultureInfo.InvariantCulture)),
        ["float"] = (4, text => BitConverter.SingleToUInt32Bits(float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture))),
        ["double"] = (8, text => BitConverter.DoubleToUInt64Bits(double.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture))),
    };

    /// <summary>The files of a set.</summary>
    /// <param name="tables">By the names under which scripts will ask for them.</param>
    public static List<(string Name, byte[] Bytes)> Pack(IEnumerable<(string Name, string Text)> tables)
    {
        // The order gives the tables their numbers, so it must not depend on how they came in.
        var all = tables.OrderBy(table => table.Name, StringComparer.Ordinal).ToList();
        // The names are joined before the list itself goes in, so it doesn't name itself. Its
        // record 1 is then file 1, its record 2 file 2.
        all.Insert(0, (ListName, $"name:string\n{string.Join('\n', all.Select(table => table.Name))}"));
        var files = new List<(string, byte[])>();
        var fileInfo = new XElement("FileInfo");
        var types = new XElement("StructDefine");
        for (var id = 0; id < all.Count; id++)
        {
            var table = Table.Read(all[id].Name, all[id].Text);
            // The example above has records of 24 bytes: 4 for the name's offset, 4 for the price,
            // 4 for the list's offset and 12 for three floats.
            var info = new XElement("File", new XAttribute("FILEID", id), new XAttribute("BIN_FILE_NAME", $"{table.Name}.bin"),
                new XAttribute("INDEX_NUMS", table.Indexes.Count), new XAttribute("RECORD_LEN", table.Columns.Sum(column => column.Width)),
                new XAttribute("STR_ENCODING", table.IsGbk ? 0 : 1), new XAttribute("LITTLE_ENDIAN", table.IsBigEndian ? 0 : 1),
                    new XAttribute("STRCUT_NAME", table.Name));
            types.Add(Describe(table.Name, table.Columns));
            for (var i = 0; i < table.Indexes.Count; i++)
            {
                var name = $"{table.Name}.{i}";
                info.Add(new XAttribute($"INDEX_NAME_{i}", name));
                types.Add(Describe(name, IndexColumns(table, i)));
            }

            fileInfo.Add(info);
            files.Add(($"{table.Name}.bin", Write(table, all[id].Text)));
        }

        files.Add((SetFile, Encoding.UTF8.GetBytes(new XElement("GameScheme", fileInfo, types).ToString())));
        return files;
    }

    /// <summary>
    /// A list of uint8 becomes TUint8Array. FIELD_COUNT is there only for two or more values, as
    /// XElement passes over null.
    /// </summary>
    private static XElement Describe(string name, IEnumerable<Column> columns) => new(name, columns.Select(column => new XElement("Field",
        new XAttribute("NAME", column.Name),
        new XAttribute("FIELD_TYPE", column.IsList ? $"T{char.ToUpperInvariant(column.Type[0])}{column.Type[1..]}Array" : column.Type),
        column.Count > 1 ? new XAttribute("FIELD_COUNT", column.Count) : null)));

    /// <summary>An index tells for each value of a column, sorted, the number of its record.</summary>
    private static Column[] IndexColumns(Table table, int index) => [table.Columns[table.Indexes[index]], new("record", "int32", 1)];

    private static byte[] Write(Table table, string source)
    {
        var records = new Writer(table);
        var indexes = new Writer(table);
        var heads = new Writer(table);
        var file = new Writer(table);
        foreach (var row in table.Rows)
            for (var i = 0; i < row.Length; i++) records.Field(table.Columns[i], row[i]);
        // Texts in an index point into the same block as those in the records. That block is
        // written once, at the end, so the indexes need its offsets and not ones of their own.
        indexes.Extra = records.Extra;
        for (var i = 0; i < table.Indexes.Count; i++)
        {
            var columns = IndexColumns(table, i);
            var key = table.Indexes[i];
            var start = indexes.Length;
            // Records are counted from 1. OrderBy keeps equal values in the order of their rows.
            foreach (var (value, record) in table.Rows.Select((row, number) => (row[key], number + 1)).OrderBy(entry => entry.Item1, table.OrderOf(key)))
            {
                indexes.Field(columns[0], value);
                indexes.Field(columns[1], record.ToString(CultureInfo.InvariantCulture));
            }

            // This offset counts from the start of the file. With one index on a text and two
            // rows, the entries begin at 51 + 12 = 63 and take 2 * 8 = 16 bytes.
            heads.Number((ulong)(HeadSize + IndexHeadSize * table.Indexes.Count + start), 4);
            heads.Number((ulong)(indexes.Length - start), 4);
            heads.Number((ulong)columns.Sum(column => column.Width), 4);
        }

        // Even this follows the table's byte order: a little-endian file begins with BB DD EE FF.
        file.Number(Magic, 4);
        file.Number((ulong)(HeadSize + heads.Length + indexes.Length + records.Length + records.Extra.Length), 4);
        file.Number((ulong)table.Indexes.Count, 2);
        file.Number((ulong)table.Columns.Sum(column => column.Width), 4);
        file.Number((ulong)table.Rows.Count, 4);
        var digest = new byte[DigestSize];
        // The hash is of the text as people wrote it, not of the packed bytes. Its 32 hex digits
        // leave the last of the 33 bytes zero.
        Encoding.ASCII.GetBytes(Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(source))), digest);
        return [.. file.Bytes, .. digest, .. heads.Bytes, .. indexes.Bytes, .. records.Bytes, .. records.Extra.Bytes];
    }

    /// <param name="Count">How many values a field has; 0 for any number of them.</param>
    private sealed record Column(string Name, string Type, int Count)
    {
        public bool IsList => Count == 0;

        /// <summary>
        /// A record's fields have fixed widths, so texts and lists take only an offset, whatever
        /// their length: string[2] takes 8 bytes, uint8[] takes 4.
        /// </summary>
        public int Width => IsList ? OffsetSize : Count * (Type == "string" ? OffsetSize : Numbers[Type].Width);
    }

    private sealed partial class Table(string name)
    {
        public readonly string Name = name;
        public readonly List<Column> Columns = [];
        public readonly List<int> Indexes = [];
        public readonly List<string[]> Rows = [];
        public bool IsBigEndian, IsGbk;

        public static Table Read(string name, string text)
        {
            if (!XmlReader.IsName(name)) throw new ArgumentException($"'{name}' is no name for a table: it begins with a letter, and has no spaces.");
            var table = new Table(name);
            var wanted = new List<string>();
            var number = 0;
            foreach (var line in text.Split('\n').Select(line => line.Trim()))
            {
                number++;
                // Without a space it is a row, such as a map's with walls.
                if (line is "" or "#" or ['#', ' ', ..]) continue;
                try
                {
                    if (line == "@big-endian") table.IsBigEndian = true;
                    else if (line == "@gbk") table.IsGbk = true;
                    else if (line.StartsWith("@index ", StringComparison.Ordinal)) wanted.Add(line[7..].Trim());
                    else if (table.Columns.Count == 0)
                        foreach (var cell in Cells(line)) table.AddColumn(ReadColumn(cell));
                    else table.AddRow(Cells(line));
                }
                catch (Exception error) when (error is FormatException or OverflowException)
                {
                    // Mistakes in a cell get their table and line here. Program shows just the
                    // message of a plain ArgumentException, and the whole error for other kinds.
                    throw new ArgumentException($"{name}, line {number}: {error.Message}");
                }
            }

            table.Indexes.AddRange(wanted.Select(key => table.Columns.FindIndex(column => column.Name == key && column.Count == 1)));
            return table.Indexes.Contains(-1) ? throw new ArgumentException($"{name}: an index needs a column with single values.") : table;
        }

        /// <summary>Numbers by their size, texts letter by letter.</summary>
        public IComparer<string> OrderOf(int column) => Columns[column].Type == "string"
            ? StringComparer.Ordinal
            : Comparer<string>.Create((a, b) => Size(a).CompareTo(Size(b)));

        /// <summary>
        /// An empty cell is written as 0, so it is sorted as 0, too.
        /// </summary>
        private static decimal Size(string cell) => cell == "" ? 0 : decimal.Parse(cell, NumberStyles.Float, CultureInfo.InvariantCulture);

        private void AddColumn(Column column)
        {
            if (Columns.Exists(other => other.Name == column.Name)) throw new FormatException($"There are two columns '{column.Name}'.");
            Columns.Add(column);
        }

        private void AddRow(string[] cells)
        {
            if (cells.Length != Columns.Count) throw new FormatException($"{cells.Length} cells for {Columns.Count} columns.");
            // Read once here, so that a mistake is known with its line.
            var probe = new Writer(this);
            for (var i = 0; i < cells.Length; i++) probe.Field(Columns[i], cells[i]);
            Rows.Add(cells);
        }

        /// <summary>
        /// A cell ends at a | without a backslash before it: "a\|b | c" gives "a|b" and "c". A
        /// written \n becomes a line break, which a row can't hold itself.
        /// </summary>
        private static string[] Cells(string line) =>
            [.. CellEnd().Split(line).Select(cell => cell.Trim().Replace("\\|", "|").Replace("\\n", "\n"))];

        private static Column ReadColumn(string text)
        {
            if (ColumnForm().Match(text) is not { Success: true } match) throw new FormatException($"'{text}' is no column.");
            var type = match.Groups["type"].Value;
            var count = match.Groups["count"];
            // No brackets mean one value, [] gives 0 and so a list, [3] gives 3.
            var column = new Column(match.Groups["name"].Value, type, !count.Success ? 1 : count.Length == 0 ? 0
                : int.Parse(count.Value, CultureInfo.InvariantCulture));
            if (type != "string" && !Numbers.ContainsKey(type))
                throw new FormatException($"'{type}' is no type; there are {string.Join(", ", Numbers.Keys)} and string.");
            return type == "string" && column.IsList ? throw new FormatException("Lists cannot hold texts.") : column;
        }

        [GeneratedRegex(@"(?<!\\)\|")] private static partial Regex CellEnd();
        [GeneratedRegex(@"^(?<name>\w+)\s*:\s*(?<type>\w+)(\[(?<count>\d*)\])?$")] private static partial Regex ColumnForm();
    }

    /// <summary>Collects bytes in the order that a table wants.</summary>
    private sealed class Writer(Table table)
    {
        private readonly MemoryStream bytes = new();
        private readonly Dictionary<string, long> texts = [];
        private Writer? extra;

        public long Length => bytes.Length;

        public byte[] Bytes => bytes.ToArray();

        /// <summary>For texts and lists, which fields only point to.</summary>
        public Writer Extra
        {
            get => extra ??= new(table);
            set => extra = value;
        }

        public void Field(Column column, string cell)
        {
            // A single text is taken whole, spaces and all; a field of several texts is split at
            // its spaces.
            if (column is { Type: "string", Count: 1 })
            {
                Text(cell);
                return;
            }

            var values = cell.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (column.IsList)
            {
                // The field gets the offset before the list is appended there. For "3 5" as
                // uint8[] the block gains the count 2 in four bytes, then 3 and 5: six bytes
                // together.
                Number((ulong)Extra.Length, OffsetSize);
                Extra.Number((ulong)values.Length, OffsetSize);
                foreach (var value in values) Extra.Value(column.Type, value);
                return;
            }

            if (values.Length > column.Count) throw new FormatException($"{values.Length} values for {column.Name}.");
            // Missing values are filled up, since records must be equally long: "1 0.5" for
            // float[3] is written as 1 0.5 0, and an empty number as 0.
            for (var i = 0; i < column.Count; i++) Value(column.Type, i < values.Length ? values[i] : column.Type == "string" ? "" : "0");
        }

        public void Number(ulong bits, int width)
        {
            // Only the lowest bytes are written, so negative numbers may come in widened: -1 as
            // int8 has all 64 bits set and gives FF. As int16, 258 gives 02 01, or 01 02 when
            // big-endian.
            for (var i = 0; i < width; i++) bytes.WriteByte((byte)(bits >> 8 * (table.IsBigEndian ? width - 1 - i : i)));
        }

        private void Value(string type, string value)
        {
            if (type == "string") Text(value);
            else Number(Numbers[type].Bits(value), Numbers[type].Width);
        }

        private void Text(string text)
        {
            // A text that is there already is used again. In an empty block "hat" takes 4 bytes
            // with its closing zero, so the next new text starts at 4.
            if (!Extra.texts.TryGetValue(text, out var start))
            {
                Extra.texts[text] = start = Extra.Length;
                Extra.bytes.Write((table.IsGbk ? CodePagesEncodingProvider.Instance.GetEncoding("gbk")! : Encoding.UTF8).GetBytes(text));
                Extra.bytes.WriteByte(0);
            }

            Number((ulong)start, OffsetSize);
        }
    }
}
