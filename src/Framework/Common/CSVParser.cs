/*
 * Reads comma-separated tables into records, finds rows in them and writes them back. Load and
 * LoadFileData both pass their lines one by one to Add, which keeps each line as a record and
 * updates bias and colName when it meets a head line. Since fields are filed under the columns
 * known so far, the line with the names must come before the lines that need them. Save writes the
 * head again from the same records.
 */
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

/// <summary>
/// Tables as text: a line for each row, commas between the fields, without any quoting. A line that begins with a word in braces belongs to
/// the head, and the one with "{name}" gives the columns their names.
/// </summary>
[NotPatchable]
public static partial class CSVParser
{
    private const string NameMark = "{name}";

    public class RecordData
    {
        /// <summary>Its line, from 1 on.</summary>
        public int idx;

        public Dictionary<string, string> data = [];

        public string? this[string column] => data.GetValueOrDefault(column);

        /// <summary>
        /// Writes the fields in the order of the columns; a column that the record lacks becomes an
        /// empty field.
        /// </summary>
        public string ToString(List<string> colNameSet) => string.Join(',', colNameSet.Select(column => this[column]));
    }

    public class RecordFile
    {
        /// <summary>The line with which the head ends.</summary>
        public int bias;

        public List<string> colName = [];

        /// <summary>All lines, those of the head too.</summary>
        public List<RecordData> parsedData = [];

        /// <param name="rowIdx">0 for the first below the head.</param>
        public RecordData? GetRecord(int rowIdx)
        {
            // bias counts lines from 1 and the list from 0, so parsedData[bias] is the first line
            // below the head: with a head of two lines, row 0 is parsedData[2], whose idx is 3.
            if (rowIdx + bias < parsedData.Count) return parsedData[rowIdx + bias];
            Log.Error($"最大行数:{MaxRecord()},行数越界:{rowIdx + 1}");
            return null;
        }

        /// <summary>
        /// Searches the head lines too, and gives an empty list when nothing matches.
        /// </summary>
        public List<RecordData> GetRecord(string colName, string colValue) => parsedData.FindAll(record => record[colName] == colValue);

        public int MaxRecord() => parsedData.Count - bias;

        public void ClearRecord(bool bClearHeader)
        {
            // Clearing the head leaves bias and colName as they are, so bias can exceed the count
            // afterwards; Min keeps the length for RemoveRange from going below zero.
            var kept = bClearHeader ? 0 : Math.Min(bias, parsedData.Count);
            parsedData.RemoveRange(kept, parsedData.Count - kept);
        }
    }

    /// <summary>Nothing when there is no such file.</summary>
    public static RecordFile? Load(string filePath, string encodingName)
    {
        filePath = Path.GetFullPath(filePath);
        if (!File.Exists(filePath))
        {
            Log.Error("文件不存在:" + filePath);
            return null;
        }

        // Sharing for reading and writing lets this open a file that another program still has
        // open for writing.
        using var file = File.Open(filePath, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        using var reader = new StreamReader(file, EncodingOf(encodingName));
        var table = new RecordFile();
        while (reader.ReadLine() is { } line) Add(table, line);
        return table;
    }

    /// <summary>Here empty lines do not count.</summary>
    public static RecordFile? LoadFileData(string? strFileData)
    {
        if (string.IsNullOrEmpty(strFileData))
        {
            Log.Error("文件内容为空");
            return null;
        }

        var table = new RecordFile();
        foreach (var line in strFileData.Replace("\r", "").Split('\n', StringSplitOptions.RemoveEmptyEntries)) Add(table, line);
        return table;
    }

    public static bool Save(string filePath, RecordFile recordFile, string encodingName)
    {
        try
        {
            var encoding = EncodingOf(encodingName);
            // Only columns in colName are written, and no line break follows the last record.
            var text = string.Join("\r\n", recordFile.parsedData.Select(record => record.ToString(recordFile.colName)));
            File.Replace(filePath, [.. encoding.GetPreamble(), .. encoding.GetBytes(text)]);
            Log.Warn($"保存:{filePath}, 成功。");
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            // An unknown encoding name ends here as well, as an ArgumentException; Load lets that
            // one through to its caller.
            Log.Error($"保存:{filePath}, 失败。{error.Message}");
            return false;
        }
    }

    /// <summary>
    /// The provider knows the code pages that .NET leaves out by default, such as gb2312, and gives
    /// null for names it does not know; then the built-in encodings are asked, which throw on an
    /// unknown name.
    /// </summary>
    private static Encoding EncodingOf(string name) => CodePagesEncodingProvider.Instance.GetEncoding(name) ?? Encoding.GetEncoding(name);

    private static void Add(RecordFile table, string line)
    {
        var record = new RecordData { idx = table.parsedData.Count + 1 };
        table.parsedData.Add(record);
        var fields = line.Split(',');
        if (HeadMark().Match(line) is { Success: true, Value: var mark })
        {
            // Each further head line moves bias on, so it ends at the last one.
            table.bias = record.idx;
            // "{name}id,level,hp" gives the mark "{name}id" and so the columns id, level and hp.
            if (mark.Contains(NameMark, StringComparison.Ordinal)) table.colName.AddRange([mark.Replace(NameMark, ""), .. fields[1..]]);
        }

        for (var i = 0; i < fields.Length; i++)
        {
            // Fields beyond the known columns are logged and dropped, while a short line just
            // lacks the last columns.
            if (i < table.colName.Count) record.data[table.colName[i]] = fields[i];
            else Log.Error(string.Format(CultureInfo.InvariantCulture, "添加第{0}列失败，超出最大列:{1}", i, table.colName.Count));
        }
    }

    [GeneratedRegex(@"\{.+\}[^,]*")]
    private static partial Regex HeadMark();
}
