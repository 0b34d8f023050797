/*
 * Packs small text tables, exports them into Lua and checks from both sides: scripts assert on the
 * values that arrive, and the tests look at the error text that Export returns. An empty text
 * means success. The failing cases cut, overwrite or swap the bytes in the set's dictionary, or
 * edit its description, and then export again. A few tests use the dictionary for enciphered
 * descriptions and for resource scripts read without any table.
 */
using basetools;

namespace Tests.Tables;

public sealed class TableTests
{
    /// <summary>
    /// The first row holds the limits of the integer types. The value of g is -(2^53 + 1), which a
    /// double cannot hold, so it would come out changed if it passed through one.
    /// </summary>
    private const string Everything = """
        @index name
        @index a
        name:string | a:int8 | b:uint8 | c:int16 | d:uint16 | e:int32 | f:uint32 | g:int64 | h:uint64 | i:float | j:double
        frog | -128 | 255 | -32768 | 65535 | -2147483648 | 4294967295 | -9007199254740993 | 18446744073709551615 | 0.5 | 0.1
        ant  | 5    | 6   | 7      | 8     | 9           | 10         | 11                | 12                   | 13  | 14
        """;

    /// <summary>
    /// The second row is blank, which shows what empty cells become: lists with a count of 0, and
    /// fixed arrays filled with 0 or empty strings.
    /// </summary>
    private const string Lists = """
        name:string | s:int8[] | a:uint8[] | b:int16[] | c:uint32[] | d:int64[] | e:float[] | f:double[] | x:int16[3] | y:string[2] | z:double[2]
        hat | -1 2 | 3 | -4 | 4000000000 5 | 6 7 8 | 0.25 | 1.5 2.5 | 1 -2 3 | red blue | 0.5 0.25
        bag |      |   |    |              |       |      |         |        |          |
        """;

    [Theory]
    [InlineData("")]
    [InlineData("@big-endian\n")]
    [InlineData("@gbk\n")]
    public void EveryTypeComesThrough(string how)
    {
        // The name is made non-ASCII so that the text encoding matters, not just the byte order.
        using var set = new TableSet(("values", how + Everything.Replace("frog", "青蛙")), ("lists", how + Lists));
        Assert.Equal("", set.Export());
        // t[0] lists the files, and t[n] holds the indexes of file n under 1 and its records under
        // 2. The set places lists before values, so values is t[2]. Its record length of 46 is 42
        // bytes of numbers (1+1+2+2+4+4+8+8+4+8) and 4 for the string. Index entries come sorted
        // by key and name their record counted from 1: ant sorts first but is record 2. A list has
        // count and data, a fixed array its elements directly, both counted from 0. An h beyond
        // the signed 64-bit range arrives as a float.
        set.Lua.Run("""
            local names = t[0][2]
            assert(names[1].name == 'lists' and names[2].name == 'values' and not names[3])
            local frog, ant = t[2][2][1], t[2][2][2]
            assert(frog.name == '青蛙' and frog.a == -128 and frog.b == 255 and frog.c == -32768 and frog.d == 65535)
            assert(frog.e == -2147483648 and frog.f == 4294967295 and frog.g == -9007199254740993 and frog.h == 18446744073709551615.0)
            assert(frog.i == 0.5 and frog.j == 0.1)
            for _, key in ipairs { 'a', 'b', 'c', 'd', 'e', 'f', 'g', 'h' } do assert(math.type(ant[key]) == 'integer', key) end
            assert(t[2].iRecordLen == 46)
            local byName, byNumber = t[2][1][0], t[2][1][1]
            assert(byName[1].name == 'ant' and byName[1].record == 2 and byName[2].record == 1)
            assert(byNumber[1].a == -128 and byNumber[2].record == 2 and not byNumber[3])

            local hat, bag = t[1][2][1], t[1][2][2]
            assert(hat.s.count == 2 and hat.s.data[0] == -1 and hat.s.data[1] == 2 and not hat.s.data[2])
            assert(hat.a.data[0] == 3 and hat.b.data[0] == -4 and hat.c.data[0] == 4000000000 and hat.d.count == 3 and hat.d.data[2] == 8)
            assert(hat.e.data[0] == 0.25 and hat.f.data[1] == 2.5)
            assert(hat.x[0] == 1 and hat.x[1] == -2 and hat.x[2] == 3 and not hat.x[3] and not hat.x.count)
            assert(hat.y[0] == 'red' and hat.y[1] == 'blue' and hat.z[1] == 0.25)
            assert(bag.s.count == 0 and next(bag.s.data) == nil and bag.x[2] == 0 and bag.y[0] == '')
            """);
    }

    /// <summary>Wherever a file ends, the export fails in words that tell the file and the place.</summary>
    [Fact]
    public void ADamagedFileIsNamed()
    {
        using var set = new TableSet(("values", Everything), ("lists", Lists));
        foreach (var name in (string[])["values.bin", "lists.bin"])
        {
            var whole = set.Files[name];
            for (var length = 0; length < whole.Length; length++)
            {
                // The range makes a new array, so whole keeps its full length for the next cut.
                set.Files[name] = whole[..length];
                var error = set.Export();
                Assert.True(error.Contains(name) && error.Contains("Offset:"), $"{name} cut at {length}: {error}");
            }

            // No count, length or pointer may lead astray: the file is read, or refused.
            for (var i = 0; i < whole.Length; i++)
            {
                // Fill writes in place, so it gets a copy; otherwise the damage would pile up in
                // whole. Near the end fewer than four bytes are left to overwrite.
                set.Files[name] = [.. whole];
                set.Files[name].AsSpan(i, Math.Min(4, whole.Length - i)).Fill(0xFF);
                // The result is ignored on purpose of the test: either outcome will do, as long as
                // the call returns and throws nothing.
                set.Export();
            }

            // Put back before the next file is damaged, or errors would name this one.
            set.Files[name] = whole;
        }

        Assert.Equal("", set.Export());
    }

    /// <summary>
    /// Each row replaces one text in the description and expects a part of the error. A first text
    /// that does not occur would leave the set intact and the error empty, so such a row fails. The
    /// int16 rows hit just column c, the one column of that type. File 0 is taken by the list of
    /// files, hence the complaint about a duplicate ID.
    /// </summary>
    [Theory]
    [InlineData("\"values.bin\"", "\"../values.bin\"", "越界")]
    [InlineData("\"values.bin\"", "\"/etc/hostname\"", "越界")]
    [InlineData("\"values.bin\"", "\"C:\\values.bin\"", "越界")]
    [InlineData("\"values.bin\"", "\"other.bin\"", "other.bin文件不存在")]
    [InlineData("FILEID=\"1\"", "FILEID=\"7\"", "文件ID异常.  iFileID:7  > 2")]
    [InlineData("FILEID=\"1\"", "FILEID=\"0\"", "存在多个ID相同的数据块.  iFileID:0")]
    [InlineData("FILEID=\"1\"", "FILEID=\"one\"", "one")]
    [InlineData("FIELD_TYPE=\"int16\"", "FIELD_TYPE=\"later\"", "values.c 数据类型异常,  Type:later")]
    [InlineData("NAME=\"c\"", "NAME=\"a\"", "values.a (int16)")]
    [InlineData("FIELD_TYPE=\"int16\"", "FIELD_TYPE=\"data\"", "byte []")]
    [InlineData("<StructDefine>", "<StructDefine><int32 />", "int32  定义已经存在")]
    [InlineData("FileInfo>", "Files>", "FileInfo")]
    [InlineData("<GameScheme>", "<!DOCTYPE x [<!ENTITY y SYSTEM 'file:///etc/hostname'>]><GameScheme>", "DTD")]
    public void AWrongDescriptionIsRefused(string before, string after, string expected)
    {
        using var set = new TableSet(("values", Everything));
        set.Edit(before, after);
        Assert.Contains(expected, set.Export());
    }

    [Fact]
    public void AShorterFileLeavesNothingOfTheOneBefore()
    {
        using var set = new TableSet(("names", "@index name\nname:string\na\nb\nc"));
        Assert.Equal("", set.Export(1));
        using var shorter = new TableSet(("names", "@index name\nname:string\nd"));
        // Swaps the data and keeps the description, so the same set now reads one record instead
        // of three.
        set.Files["names.bin"] = shorter.Files["names.bin"];
        // Keeps hold of the record table from the first export. The second must refill this same
        // table and clear entries 2 and 3, since a script may still refer to it. Exporting just
        // file 1 leaves t[0] unset.
        set.Lua.Run("kept = t[1][2]");
        Assert.Equal("", set.Export(1));
        set.Lua.Run("assert(kept == t[1][2] and #kept == 1 and kept[1].name == 'd' and #t[1][1][0] == 1 and not t[0])");
    }

    /// <summary>Scripts may watch their tables: the export goes by the same rules as they do.</summary>
    [Fact]
    public void AWatchedTableHearsOfIt()
    {
        using var set = new TableSet(("names", "name:string\na"));
        // Lua calls __newindex for a key that is absent, so heard becomes 1 if the export assigns
        // t[1] by the ordinary rules; a raw write would pass it by.
        set.Lua.Run("t = setmetatable({}, { __newindex = function(t, key, value) heard = key rawset(t, key, value) end })");
        Assert.Equal("", set.Export(1));
        set.Lua.Run("assert(heard == 1 and t[1][2][1].name == 'a')");
        // An error raised by the script's handler has to come back as the export's error text.
        set.Lua.Run("t = setmetatable({}, { __newindex = function() error 'closed' end })");
        Assert.Contains("closed", set.Export(1));
    }

    [Fact]
    public void AnEncipheredDescriptionIsReadAsWell()
    {
        using var set = new TableSet(("names", "name:string\na"));
        var plain = set.Files["GameScheme.dsr"];
        var file = set.Files["GameScheme.dsr"] = CResScriptFileEncrypt.Encrypt(plain);
        Assert.Equal("", set.Export());
        // Makes sure that the stored bytes really are enciphered, or the export above would prove
        // nothing.
        Assert.Equal(-1, file.AsSpan().IndexOf("FileInfo"u8));
        // With three bytes cut off the end, the description is refused under its file name.
        set.Files["GameScheme.dsr"] = file[..^3];
        Assert.Contains("GameScheme.dsr", set.Export());
    }

    /// <summary>The form of resource scripts with names and numbers of their own.</summary>
    [Theory]
    [InlineData("maxobjid='3'", "<!---->", "")]
    [InlineData("", "", "MaxObjID:0")]
    [InlineData("maxobjid='3'", "<x _r_nid_='2'/>", "ObjID: 2")]
    public void ObjectsKeepTheirNumbers(string highest, string between, string expected)
    {
        // No tables are needed here; the set just supplies the file "a". The rows cover an XML
        // comment between objects, a missing maxobjid, which counts as 0, and the number 2 given
        // twice.
        using var set = new TableSet();
        set.Files["a"] = System.Text.Encoding.UTF8.GetBytes(
            $"<d magic='xd107' {highest}><o _r_nid_='1' _r_nname_='top' size='4'><o _r_nid_='2' _r_nname_='left'/>{between}<o _r_nid_='3'/></o></d>");
        var script = new CResScript2(0);
        Assert.Equal(expected == "", script.LoadResScript("a", set));
        Assert.Contains(expected, script.GetLastError());
        if (expected != "") return;
        var root = script.GetResObjectRoot();
        // The count is 1 although a second element without a name lies beside left.
        Assert.Equal(("top", 4, 1), (root.GetObjectName(), root.GetPropertyInt("size", 0), root.GetSubObjectCount()));
        Assert.Equal(2u, root.GetSubObjectByName("left")!.GetID());
    }

    [Theory]
    [InlineData("a:int8\n300", "line 2")]
    [InlineData("a:float\n1,5", "line 2")]
    [InlineData("a:int8 | b:string\n3", "1 cells for 2 columns")]
    [InlineData("a:number\n3", "'number' is no type")]
    [InlineData("@index b\na:int8\n3", "index")]
    [InlineData("a:int8 | a:string\n3 | x", "two columns 'a'")]
    [InlineData("a:int8\n3", "'spring shop' is no name", "spring shop")]
    public void WritersHearWhatIsWrong(string table, string expected, string name = "a") =>
        Assert.Contains(expected, Assert.Throws<ArgumentException>(() => new TableSet((name, table))).Message);
}
