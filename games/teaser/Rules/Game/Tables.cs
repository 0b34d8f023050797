/*
 * Gives typed rows from two kinds of tables, and the texts of the game in the current language.
 * DatabaseStatic reads single rows from a database when they are asked for and keeps them;
 * TextStatic loads a whole text in the background, lets MyReadCSV cut it into cells and makes rows
 * from those on demand. Parse must run before either has rows, and users of a text table must wait
 * for IsLoaded or WhenLoaded. I18nUtil lays the i18n table under its built-in panel texts, and the
 * level rows look up their texts there.
 */
using System.Globalization;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ExSQLite;
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using KeshPuzzlewick.Scripts.Common;

namespace KeshPuzzlewick.Scripts.CSharp.Data.Static
{
    /// <summary>A row of a table of numbers.</summary>
    public abstract class StaticItem
    {
        /// <summary>Its place, from 0 on.</summary>
        public int SelfIndex { get; set; }

        /// <summary>
        /// Taken from the first column by Take, before Parse reads the rest.
        /// </summary>
        public int Id { get; set; }

        /// <summary>Takes the columns after the number, in their order.</summary>
        public abstract void Parse(SQLiteStaticReader reader);
    }

    /// <summary>A table in a database. Rows are read when they are asked for.</summary>
    public abstract class DatabaseStatic<T>(string name) : Plugins.Corvid.XodaCore.ExSQLite.IStatic where T : StaticItem, new()
    {
        /// <summary>
        /// The same row objects under two keys, by place and by Id, so a row found one way is
        /// shared with the other.
        /// </summary>
        private readonly Dictionary<int, T> m_listItem = [], m_mapItem = [];
        /// <summary>
        /// One reader serves all queries of the table, so Take must read a row before the next
        /// query moves it on.
        /// </summary>
        private SQLiteStaticReader? m_reader;

        public int Count { get; private set; }

        /// <summary>
        /// If the database or the table cannot be opened, Count stays 0 and Get answers null for
        /// whatever index.
        /// </summary>
        public void Parse()
        {
            m_reader = SQLiteStaticReader.Create($"Release/DB/{name}.db");
            if (m_reader?.OpenTable(name) == true) Count = m_reader.GetTableRowCount();
        }

        public T? Get(int index)
        {
            if (index < 0 || index >= Count) return null;
            // Count is above 0 only after a reader was opened, so the reader cannot be null past
            // the range check.
            return m_listItem.TryGetValue(index, out var known) ? known : m_reader!.ReadAtIndex(name, index) ? Take() : null;
        }

        /// <summary>
        /// A key that was not found is not remembered and is searched for again next time.
        /// </summary>
        public T? GetByKey(int key) =>
            m_mapItem.TryGetValue(key, out var known) ? known : m_reader?.ReadByKey(name, "id", key.ToString(CultureInfo.InvariantCulture)) == true
                ? Take() : null;

        /// <summary>
        /// Null means that the query did not succeed. Rows that are already known come back as the
        /// same objects.
        /// </summary>
        public List<T>? GetByComboKey(Dictionary<string, string> keyValueTable)
        {
            if (m_reader?.ReadByComboKey(name, keyValueTable) != true) return null;
            var found = new List<T>();
            while (m_reader.ReadNextRow()) found.Add(Take());
            return found;
        }

        private T Take()
        {
            // Rows of the reader count from 1, places from 0: row 3 has the index 2.
            var index = m_reader!.GetRow() - 1;
            if (m_listItem.TryGetValue(index, out var known)) return known;
            // Id uses up the first column here, so that Parse goes on with the second.
            var row = m_listItem[index] = new() { SelfIndex = index, Id = m_reader.NextIntColumn() };
            row.Parse(m_reader);
            return m_mapItem[row.Id] = row;
        }
    }

    /// <summary>Numbers of the game: 5 is the money for a level, 2 how much more an advert brings, in ten-thousandths.</summary>
    public sealed class GlobalConfigStatic() : DatabaseStatic<GlobalConfigStaticItem>("global_config");

    public sealed class GlobalConfigStaticItem : StaticItem
    {
        public int Param1 { get; private set; }

        public string Param2 { get; private set; } = "";

        public string Desc { get; private set; } = "";

        public override void Parse(SQLiteStaticReader reader)
        {
            // Reading moves on column by column, so the order of these calls must be that of the
            // table.
            Param1 = reader.NextIntColumn();
            Param2 = reader.NextTextColumn();
            Desc = reader.NextTextColumn();
        }
    }

    /// <summary>The daily gifts of a week.</summary>
    public sealed class SignStatic() : DatabaseStatic<SignStaticItem>("sign");

    public sealed class SignStaticItem : StaticItem
    {
        public int RewardType { get; private set; }

        public int Count { get; private set; }

        /// <summary>
        /// A tuple is evaluated from left to right, so RewardType gets the earlier column.
        /// </summary>
        public override void Parse(SQLiteStaticReader reader) => (RewardType, Count) = (reader.NextIntColumn(), reader.NextIntColumn());
    }

    /// <summary>What the shop sells.</summary>
    public sealed class StoreStatic() : DatabaseStatic<StoreStaticItem>("store");

    public sealed class StoreStaticItem : StaticItem
    {
        public const int Advert = 1, Coins = 2;

        /// <summary>How it is paid.</summary>
        public int Cost { get; private set; }

        public int CostCount { get; private set; }

        public int Goods { get; private set; }

        public int GoodsCount { get; private set; }

        public override void Parse(SQLiteStaticReader reader)
        {
            Cost = reader.NextIntColumn();
            CostCount = reader.NextIntColumn();
            Goods = reader.NextIntColumn();
            GoodsCount = reader.NextIntColumn();
        }
    }

    /// <summary>A table of texts, which comes when it has been loaded.</summary>
    public abstract class TextStatic<T>(string name) : Plugins.Corvid.XodaCore.ExSQLite.IStatic where T : class
    {
        private readonly Dictionary<int, T> rows = [];
        /// <summary>
        /// Raw cells with the heading at place 0, which Count leaves out: 31 lines make 30 rows,
        /// and no lines make 0.
        /// </summary>
        private List<List<string>> lists = [];
        private Action? waiting;

        /// <summary>0 until it is there.</summary>
        public int Count => Math.Max(0, lists.Count - 1);

        /// <summary>
        /// Also true when no text came; Count is 0 then.
        /// </summary>
        public bool IsLoaded { get; private set; }

        /// <summary>
        /// The lines and IsLoaded are set before the waiting actions run, so these can already read
        /// rows. Clearing the list afterwards lets go of them.
        /// </summary>
        public void Parse() => ResMgr.Instance.LoadAsync<TextAsset>(name, text =>
        {
            if (text != null) lists = MyReadCSV.ReadAB(text);
            IsLoaded = true;
            waiting.Tell();
            waiting = null;
        });

        /// <summary>Also when there turned out to be none.</summary>
        public void WhenLoaded(Action action)
        {
            // Once the table is there, the action runs inside this call; otherwise it runs later,
            // when loading ends.
            if (IsLoaded) action();
            else waiting += action;
        }

        /// <param name="key">The number of the row, from 1 on.</param>
        public T? GetByKey(int key)
        {
            // The heading takes place 0, so a key is also the place of its line and needs no
            // shift.
            if (key < 1 || key > Count) return null;
            return rows.TryGetValue(key, out var known) ? known : rows[key] = Make(lists[key]);
        }

        /// <summary>
        /// Turns the cells of one line into a row; GetByKey calls it at the first request and keeps
        /// the result.
        /// </summary>
        protected abstract T Make(List<string> cells);
    }

    public sealed class I18nStatic() : TextStatic<I18nStaticItem>("i18n")
    {
        public I18nStaticItem? Get(int index) => GetByKey(index);

        /// <summary>
        /// Cells are taken by position, and 0, 7 and 8 are left out. A line with fewer than ten
        /// cells throws.
        /// </summary>
        protected override I18nStaticItem Make(List<string> cells) => new(cells[1], cells[2], cells[3], cells[4], cells[5], cells[6], cells[9]);
    }

    public sealed record I18nStaticItem(string Key, string ZhCn, string EnUs, string ZhTw, string HiIn, string EsEs, string PtPt);

    public sealed class LevelStatic() : TextStatic<LevelStaticItem>("level")
    {
        /// <summary>
        /// The second cell must be a whole number, or the parse throws; the cells after it hold
        /// keys of texts, apart from the third of them, the end effect.
        /// </summary>
        protected override LevelStaticItem Make(List<string> cells) =>
            new(int.Parse(cells[1], CultureInfo.InvariantCulture), cells[2], cells[3], cells[4], cells[5]);
    }

    /// <param name="Level">The number of its template.</param>
    public sealed record LevelStaticItem(int Level, string TipsKey, string EndEffect, string EndTipsKey, string TitleKey)
    {
        /// <summary>
        /// Looked up at each reading, so the text follows the current language. LevelConfig copies
        /// it into a list for each language.
        /// </summary>
        public string Tips => I18nUtil.Instance.Get(TipsKey);

        public string EndTips => I18nUtil.Instance.Get(EndTipsKey);

        public string Title => I18nUtil.Instance.Get(TitleKey);
    }
}

namespace KeshPuzzlewick
{
    /// <summary>Reads and writes tables of texts, one row a line, commas between the cells.</summary>
    public static class MyReadCSV
    {
        private const char _csvSeparator = ',';
        /// <summary>
        /// A lone "\n" does not end a row and stays inside its cell, so a cell can hold several
        /// lines.
        /// </summary>
        private const string LineEnd = "\r\n";

        public static List<List<string>> ReadAB(TextAsset txt) => ReadAll(txt.Text);

        /// <summary>
        /// Decoding keeps a byte order mark, which would otherwise become part of the first cell.
        /// </summary>
        public static List<List<string>> Read(string filePath, System.Text.Encoding encoding) =>
            ReadAll(encoding.GetString(File.ReadAllBytes(filePath)).TrimStart('\uFEFF'));

        /// <summary>
        /// Empty lines are dropped before rows are numbered. The split knows nothing of quotes, so
        /// a quoted cell cannot reach over a "\r\n".
        /// </summary>
        private static List<List<string>> ReadAll(string text) => [.. text.Split(LineEnd, StringSplitOptions.RemoveEmptyEntries).Select(ParseLine)];

        /// <summary>
        /// Cuts one line into cells: a,"b,c",d gives a then b,c then d. An empty line gives one
        /// empty cell, and a comma at the end adds an empty last one.
        /// </summary>
        public static List<string> ParseLine(string line)
        {
            var cells = new List<string>();
            var cell = new System.Text.StringBuilder();
            // Each round reads one cell and stops on the comma after it, which i++ then steps
            // over. The way out is the return at the end of the line.
            for (var i = 0; ; i++)
            {
                cell.Clear();
                if (i < line.Length && line[i] == '"')
                {
                    for (i++; i < line.Length; i++)
                    {
                        // A doubled quote stands for one: "a""b" becomes a"b. The extra i++ skips
                        // the second of the pair, and a single quote closes the cell.
                        if (line[i] != '"') cell.Append(line[i]);
                        else if (i + 1 < line.Length && line[i + 1] == '"') cell.Append(line[i++]);
                        else break;
                    }

                    // The quoted cell may have run to the end of the line.
                    if (i >= line.Length)
                    {
                        // A cell left open gets back the line end that the split took away: "abc
                        // without its closing quote becomes abc and "\r\n".
                        if (line[^1] != '"') cell.Append(LineEnd);
                    }
                    else if (++i < line.Length && line[i] != _csvSeparator) throw new FormatException("格式错误，错误的双引号转义");
                }
                else
                {
                    for (; i < line.Length && line[i] != _csvSeparator; i++) cell.Append(line[i]);
                }

                cells.Add(cell.ToString());
                if (i >= line.Length) return cells;
            }
        }

        /// <summary>
        /// Quotes are needed for a comma or a leading quote: a,b becomes "a,b". A quote further in,
        /// as in a"b, stays as it is, since ParseLine heeds quotes only at the start of a cell.
        /// </summary>
        public static string GetCSVFormat(string str) => str.Contains(_csvSeparator) || str.StartsWith('"') ? $"\"{str.Replace("\"", "\"\"")}\"" : str;

        public static string GetCSVFormatLine(List<string> strList) => string.Join(_csvSeparator, strList.Select(GetCSVFormat)) + LineEnd;
    }
}

namespace KeshPuzzlewick.Scripts.Common
{
    using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
    using KeshPuzzlewick.Scripts.CSharp.Data.Static;

    /// <summary>
    /// Filled by position with four strings, so the compiler would not notice two languages that
    /// changed places.
    /// </summary>
    public record struct I18nInfo(string Zh_Cn, string En_Us, string ES_ES, string PT_PT);

    /// <summary>The texts of the game in the language of the player: those of the panels, then those of the table.</summary>
    public sealed class I18nUtil : BaseManager<I18nUtil>
    {
        /// <summary>
        /// Keys must be unique, or ToDictionary throws in init.
        /// </summary>
        private static readonly (string Key, I18nInfo Text)[] Panels =
        [
            ("Start", new("开始", "START", "EMPEZAR", "COMEÇAR")),
            ("Quiz", new("关卡", "Quiz", "Prueba", "Quiz")),
            ("Day", new("天数", "Day", "Día", "Dia")),
            ("Reward", new("奖励", "Reward", "Premio", "Prêmio")),
            ("Get Reward", new("获得奖励", "Get Reward", "Obtener recompensa", "Obtenha recompensa")),
            ("NextDay", new("明天再来", "Come back tomorrow\nto get your reward!", "¡Vuelve mañana para recibir\ntu recompensa!",
                "Volte amanhã para receber\nsua recompensa!")),
            ("Tips", new("敬请期待", "coming soon", "próximamente", "em breve")),
            ("Free", new("免费领取", "Free", "Gratis", "Grátis")),
            ("Next", new("下一关", "Next", "Siguiente", "Próxima")),
            ("Comp", new("完成", "Complete", "Listo", "Concluir")),
            ("AdOh", new("哎呀 !", "Oh !", "¡Vaya!", "Puxa!")),
            ("AdFail", new("广告加载失败。", "Ad loading failed.", "Error al cargar el anuncio.", "O carregamento do anúncio falhou")),
            ("AdTry", new("请稍后再试", "Please try again later", "Por favor, inténtelo de nuevo más tarde", "Por favor, tente novamente mais tarde")),
            ("AdLoad", new("赞助商广告加载中", "Sponsor ad loading", "Carga de anuncios de patrocinador", "Carregamento de anúncio do patrocinador")),
            ("Lv80_Desire1", new("环游世界", "Travel", "Viajar", "Viagens")),
            ("Lv80_Desire2", new("暴瘦暴富", "Richer", "Más rico", "Mais rico")),
            ("Lv80_Desire3", new("变美美美", "Beautiful", "Más hermoso", "Mais Bonita")),
        ];

        private Dictionary<string, I18nInfo> _i18n = [];

        /// <summary>
        /// The panel texts go in first, so that they win over rows of the table with the same key.
        /// Until the table has come, Get knows the panel texts alone.
        /// </summary>
        public void init()
        {
            _i18n = Panels.ToDictionary(text => text.Key, text => text.Text);
            var table = StaticPool.Get<I18nStatic>();
            if (table.IsLoaded) AddToI18n();
            else table.WhenLoaded(AddToI18n);
        }

        /// <summary>What is known already stays.</summary>
        public void AddToI18n()
        {
            var table = StaticPool.Get<I18nStatic>();
            // Rows count from 1. Of two rows with one key, the earlier stays.
            for (var i = 1; i <= table.Count; i++)
                if (table.Get(i) is { } row) _i18n.TryAdd(row.Key, new(row.ZhCn, row.EnUs, row.EsEs, row.PtPt));
        }

        /// <summary>
        /// Never gives null: an unknown key is logged and gives "", as does a language outside
        /// these four, such as None.
        /// </summary>
        public string Get(string key)
        {
            if (!_i18n.TryGetValue(key, out var text))
            {
                Log.Warn($"There is no text '{key}'.");
                return "";
            }

            return ResourceLoad.CurLang switch
            {
                LanguageType.zh_cn => text.Zh_Cn,
                LanguageType.en_us => text.En_Us,
                LanguageType.es_es => text.ES_ES,
                LanguageType.pt_pt => text.PT_PT,
                _ => "",
            };
        }

        /// <summary>
        /// The number plays no part in the lookup; it sets this signature apart from the Get of the
        /// instance.
        /// </summary>
        public static string Get(string key, int a) => Instance.Get(key);
    }
}
