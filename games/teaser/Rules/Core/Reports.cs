/*
 * Turns game events into JSON records and posts them to a server. XodaAnalysis looks an event up
 * in its Reports table, copies the listed values from AnalysisCenter into XodaDataGA with AddData,
 * and calls Commit, which completes the record and sends it. XodaTimerBehaviour feeds running time
 * into the same XodaDataGA, which stores it in the preferences so that it outlives a run. Init has
 * to come first, because it sets the game key, loads the stored time and creates the timer. Values
 * must be added before the Commit they belong to, as each Commit starts an empty record.
 */
using System.Net.NetworkInformation;
using System.Text.Json.Nodes;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Network;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Base;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.XodaAnalysis;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.XodaAnalysis
{
    /// <summary>
    /// The numbers themselves go out as text in the "type" field, so LevelStart is sent as "200".
    /// Renaming a member is harmless to the receiver, renumbering it is not.
    /// </summary>
    public enum EXodaGAType
    {
        Init = 100, OpenLoading = 101, OpenMain = 102, LoginSuccess = 103,
        LevelStart = 200, LevelEnd = 201, LevelTip = 202, EndlessLevelStart = 203, EndlessLevelEnd = 204, LevelSkip = 205, LevelGetReward = 206,
        OnlineTime = 300,
        RewardADLoaded = 500, RewardADPlayStart = 501, RewardADClick = 502, RewardADPlayEnd = 503,
        InterstitialADLoaded = 510, InterstitialADPlayStart = 511, InterstitialADClick = 512, InterstitialADPlayEnd = 513,
        BannerADLoaded = 520, BannerADPlayStart = 521, BannerADClick = 522,
        ActionEvent = 600,
        EXIT = 9000,
    }

    /// <summary>
    /// The keys of the JSON record. Their spelling is part of what the server receives.
    /// </summary>
    public static class XodaGAParam
    {
        public const string Type = "type", GameKey = "gamekey", OpenID = "openid", Timestap = "timestamp", Level = "level", IsMultiple = "isMultiple",
            res = "res",
            Gold = "gold", NET = "net", AppVersion = "appVersion", AppBuild = "appBuild", DeviceId = "deviceId", DeviceModel = "deviceModel",
            DeviceSystem = "deviceSystem", DeviceBrand = "deviceBrand", GUID = "guid", MAC = "mac", SEX = "sex", City = "city", PhoneNum = "phone",
                OnlineTime = "duration", LevelDuration = "levelDuration", ActionId = "actionId",
            Param1 = "param1", Param2 = "param2", Param3 = "param3";
    }

    public static class XodaDataGAApi
    {
        /// <summary>Nobody hears reports as long as there is no address.</summary>
        public static string URL { get; set; } = "";

        /// <summary>
        /// Put together at each reading, so an address set late still counts. The address must not
        /// end in a slash, because the path brings its own.
        /// </summary>
        public static string REPROT => URL + "/api/report/log";
    }

    /// <summary>Sends what happens in the game to a server, and how long it runs.</summary>
    public sealed class XodaDataGA
    {
        /// <summary>
        /// Both in seconds of running time. Saving happens more often than reporting, so that a
        /// sudden end loses little.
        /// </summary>
        public const float SaveOLTEveryTime = 5, ReportOLTEveryTime = 30;
        public const string OLTSaveKey = "xodadata_online_time";

        private static readonly PerGame<XodaDataGA> One = new(() => new());

        /// <summary>
        /// Values waiting for the next Commit. Adding the same key twice keeps the later value.
        /// </summary>
        private JsonObject _tmp = [];
        private string _gamekey = "";
        /// <summary>
        /// Seconds that no record has carried yet, with their fraction.
        /// </summary>
        private float _onlineTime;

        public static XodaDataGA Instance => One.Value;

        /// <summary>1 for a local network, 2 for that of a phone, nothing without any.</summary>
        private static string? Connection =>
            NetworkInterface.GetAllNetworkInterfaces()
                .Where(one => one is { OperationalStatus: OperationalStatus.Up, NetworkInterfaceType: not NetworkInterfaceType.Loopback })
                .Select(one => one.NetworkInterfaceType is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2 ? "2" : "1").Order().FirstOrDefault();

        private static Preferences Store => World.Current.Device.Preferences;

        public static int GetTimestap() => ParseUtil.GetTimestap();

        public void Init(string gamekey)
        {
            _gamekey = gamekey;
            _tmp = [];
            // Takes up the time that an earlier run saved but did not report; the Commit below
            // already sends its whole seconds.
            _onlineTime = Store.GetFloat(OLTSaveKey);
            // Only one timer may exist, since a second would count the same time twice. Calling
            // Init again therefore finds the first by its name.
            if (World.Current.Find("XodaData_Timer") == null) World.Current.Scenes.Keep(World.Current.Create<XodaTimerBehaviour>("XodaData_Timer").Object);
            Commit(EXodaGAType.Init);
        }

        public void AddData(string key, string value) => _tmp[key] = value;

        public void Commit(EXodaGAType type)
        {
            // The record is taken out first, so that whatever is added from now on belongs to the
            // next one.
            var record = _tmp;
            _tmp = [];
            record[XodaGAParam.Type] = $"{(int)type}";
            record[XodaGAParam.GameKey] = _gamekey;
            record[XodaGAParam.AppVersion] = World.Current.Device.ApplicationVersion;
            record[XodaGAParam.Timestap] = $"{GetTimestap()}";
            // The rest of a second waits for the next report.
            var seconds = (int)_onlineTime;
            record[XodaGAParam.OnlineTime] = $"{seconds}";
            // Whole seconds are taken off and the rest is stored at once, so no later record
            // counts them again: 12.4 sends 12 and keeps 0.4. Below one second nothing changes.
            if (seconds > 0) Store.Set(OLTSaveKey, _onlineTime -= seconds);
            if (XodaDataGAApi.URL == "") return;
            // Loopback and inactive adapters do not count. The answers are sorted, so "1" wins
            // when both kinds are up; without a connection the key is left out.
            if (Connection is { } net) record[XodaGAParam.NET] = net;
            var report = new HttpData(XodaDataGAApi.REPROT) { method = EHttpMethod.Post, isEncrypt = false };
            report.AddPostData("version", 1);
            // The record travels as a string inside the message field, not as a nested object.
            report.AddPostData("message", record.ToJsonString());
            // The answer is only logged. Nothing in the game waits for it.
            new HTTPRequest(report, answer =>
            {
                if (answer.GetResponseText() is { Length: > 0 } text) Log.Info($"XodaReport:{text}");
            }).Start();
        }

        /// <summary>
        /// Six calls of 5.01 seconds make 30.06, which passes the limit: Commit sends 30 and stores
        /// the remaining 0.06. Below the limit the sum is stored here instead. Any other Commit
        /// takes the seconds too, so the count to 30 then begins anew.
        /// </summary>
        public void AddOnlineTime(float addVal)
        {
            _onlineTime += addVal;
            if (_onlineTime > ReportOLTEveryTime) Commit(EXodaGAType.OnlineTime);
            else Store.Set(OLTSaveKey, _onlineTime);
        }
    }

    public sealed class XodaTimerBehaviour : Component
    {
        private float _elpaseTime;

        protected override void OnUpdate()
        {
            _elpaseTime += Clock.Delta;
            if (_elpaseTime <= XodaDataGA.SaveOLTEveryTime) return;
            // Hands on the time that really passed, not the fixed 5 seconds, so long frames are
            // counted in full.
            XodaDataGA.Instance.AddOnlineTime(_elpaseTime);
            _elpaseTime = 0;
        }
    }
}

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.CSharp.Analysis
{
    /// <summary>Names of events for a service that counts them one by one.</summary>
    public class NamedEventAnalysis : AnalysisSDK
    {
        public const string LevelStart = "_LevelStart", DedupLevelStart = "_DedupLevelStart", LevelPass = "_LevelPass", DedupLevelPass = "_DedupLevelPass",
            LevelPassTime = "_LevelPassTime", LevelLose = "_LevelLose", DedupLevelLose = "_DedupLevelLose", GameOverUIShow = "_GameOverUIShow",
            Replay = "_Replay", DedupReplay = "_DedupReplay";

        public string appName = "";
    }

    /// <summary>Turns what the game tells into reports.</summary>
    public sealed class XodaAnalysis : AnalysisSDK
    {
        private const string OpenID = AnalysisConst.ParamOpenID;

        /// <summary>
        /// For each event, the type of the report and pairs of the record's key and the name under
        /// which AnalysisCenter keeps the value. Supporting another event with plain values takes
        /// just one more entry.
        /// </summary>
        private static readonly Dictionary<AnalysisType, (EXodaGAType Type, (string Key, string From)[] Values)> Reports = new()
        {
            [AnalysisType.OpenLoading] = (EXodaGAType.OpenLoading, []),
            [AnalysisType.OpenMain] = (EXodaGAType.OpenMain, [Player]),
            [AnalysisType.LoginSuccess] = (EXodaGAType.LoginSuccess, [Player, Level, (XodaGAParam.Gold, AnalysisConst.ParamGold)]),
            [AnalysisType.LevelStart] = (EXodaGAType.LevelStart, [Player, Level]),
            [AnalysisType.LevelEnd] = (EXodaGAType.LevelEnd, [Player, Level, (XodaGAParam.res, AnalysisConst.ParamRes), Time]),
            [AnalysisType.LevelTip] = (EXodaGAType.LevelTip, [Player, Level, Time]),
            [AnalysisType.LevelSkip] = (EXodaGAType.LevelSkip, [Player, Level, Time]),
            [AnalysisType.LevelGetReward] = (EXodaGAType.LevelGetReward, [Player, Level, (XodaGAParam.IsMultiple, AnalysisConst.ParamIsMultiple)]),
            [AnalysisType.RewardADLoaded] = (EXodaGAType.RewardADLoaded, [Player]),
            [AnalysisType.RewardADPlayStart] = (EXodaGAType.RewardADPlayStart, [Player]),
            [AnalysisType.RewardADClick] = (EXodaGAType.RewardADClick, [Player]),
            [AnalysisType.RewardADPlayEnd] = (EXodaGAType.RewardADPlayEnd, [Player]),
            [AnalysisType.InterstitialLoaded] = (EXodaGAType.InterstitialADLoaded, [Player]),
            [AnalysisType.InterstitialPlayStart] = (EXodaGAType.InterstitialADPlayStart, [Player]),
            [AnalysisType.InterstitialClick] = (EXodaGAType.InterstitialADClick, [Player]),
            [AnalysisType.InterstitialPlayEnd] = (EXodaGAType.InterstitialADPlayEnd, [Player]),
            [AnalysisType.BannerLoaded] = (EXodaGAType.BannerADLoaded, [Player]),
            [AnalysisType.BannerPlayStart] = (EXodaGAType.BannerADPlayStart, [Player]),
            [AnalysisType.BannerClick] = (EXodaGAType.BannerADClick, [Player]),
            [AnalysisType.ActionEvent] =
                (EXodaGAType.ActionEvent, [Player, (XodaGAParam.ActionId, AnalysisConst.ActionId), (XodaGAParam.Param1, AnalysisConst.Param1),
                    (XodaGAParam.Param2, AnalysisConst.Param2), (XodaGAParam.Param3, AnalysisConst.Param3)]),
            [AnalysisType.Exit] = (EXodaGAType.EXIT, [Player]),
        };

        public string appKey = "";

        /// <summary>
        /// This and the two below are computed properties, which lets the Reports initializer use
        /// them. As static fields placed after the table they would still be empty while it is
        /// built.
        /// </summary>
        private static (string, string) Player => (XodaGAParam.OpenID, OpenID);

        private static (string, string) Level => (XodaGAParam.Level, AnalysisConst.ParamLevel);

        private static (string, string) Time => (XodaGAParam.LevelDuration, AnalysisConst.ParamLevelTime);

        public override void OnEnter()
        {
            base.OnEnter();
            // The key is read at this moment, so appKey has to be set before OnEnter.
            XodaDataGA.Instance.Init(appKey);
        }

        public override void OnCustomEvent(AnalysisType analysisType)
        {
            if (analysisType == AnalysisType.LevelRestart)
            {
                // A level that is left for its own beginning was not solved.
                AnalysisCenter.Instance.SetOtherInfo(AnalysisConst.ParamRes, AnalysisConst.NO);
                // The end goes out before the start, so the server sees 201 for the abandoned run
                // and then 200 for the new one. Both types stand in the table, so these inner
                // calls do not come back here.
                OnCustomEvent(AnalysisType.LevelEnd);
                OnCustomEvent(AnalysisType.LevelStart);
                return;
            }

            // Events without an entry are dropped before any value is added, so they leave nothing
            // behind for the next record.
            if (!Reports.TryGetValue(analysisType, out var report)) return;
            // Values are read when the event arrives, so the game must have set them in
            // AnalysisCenter by then.
            foreach (var (key, from) in report.Values) XodaDataGA.Instance.AddData(key, AnalysisCenter.Instance.GetOtherInfo(from));
            XodaDataGA.Instance.Commit(report.Type);
        }
    }
}
