/*
 * Guards the names and calling habits that scripts depend on, so that a renamed or removed member
 * shows up here and not in a running script. A runtime of its own is opened on the same types as
 * the game's, and a stage supplies the components behind the Instance properties. One theory looks
 * up lists of names on an owner given as a Lua expression; the other tests check calls through
 * objects, patches on a component, and the conversion of Lua tables to JSON. Lua code that needs
 * the current world runs inside World.Use.
 */
using Engine.Lua;
using Zuz.Base;
using Zuz.Script;

namespace Tests.Scripts;

/// <summary>Scripts in the field call these by name: each must answer, through the class or an object of it.</summary>
[Collection("client")]
public sealed class NamesTests : IDisposable
{
    private readonly Stage stage = new();
    /// <summary>
    /// Made apart from the static runtime, so whatever these tests define in Lua goes when it is
    /// disposed.
    /// </summary>
    private readonly LuaRuntime lua = new(LuaEnvironment.Types);

    public NamesTests()
    {
        // The thread that runs the test is made the main thread while the stage's world is the
        // current one.
        using (stage.World.Use()) MainThread.Initialise();
        AssetBundleManager.SetFolders();
        stage.World.Create<MainLoop>("MainLoop");
        stage.World.Create<LuaManager>("LuaManager");
        // These two objects get short global names, which the theory below then uses as owners.
        lua.Set("log", LogDebug.Instance);
        lua.Set("downloads", BgDownloadMgr.Instance);
    }

    public void Dispose()
    {
        // The runtime goes first, while the world its scripts have used still exists.
        lua.Dispose();
        stage.Dispose();
    }

    /// <summary>
    /// Each case gives a Lua expression for the owner and a list of names parted by blanks or line
    /// breaks. The expression may be a class, a singleton, or a call that makes a fresh object, so
    /// constructors are tried as well. To keep another name for scripts, add it to the list of its
    /// owner; a field listed here must hold a value, as null reads as nil and counts as missing.
    /// </summary>
    [Theory]
    [InlineData("Zuz.Script.MainLoop.Instance",
        "RegisterApplicationPauseHandler UnRegisterApplicationPauseHandler RegisterApplicationFocusHandler UnRegisterApplicationFocusHandler Decryptor")]
    [InlineData("Zuz.Script.LuaManager.Instance", "StartScripts AddRKLoader GetDecryptorPercent RegisterDestroy")]
    [InlineData("log", "ReadAllText2 ReadAllBytes2 SendFileToFtp CheckValidPath ReadFile Compress Decompress GetBinaryBytes DeleteOldLogFiles WriteFile PushLog StopwatchTime")]
    [InlineData("downloads", """
        RegisterDownloadFinishHandler UnRegisterDownloadFinishHandler RegisterDownloadErrorHandler UnRegisterDownloadErrorHandler RegisterDownloadCancleHandler
        UnRegisterDownloadCancleHandler RegisterLoadingProgressChangedHandler UnRegisterLoadingProgressChangedHandler GetCrcBytes Request RequestObj GetTask CancleTask Start
        """)]
    [InlineData("Zuz.Base.AssetBundleManager", """
        Initialize PrepareHashCheck InitHashStreamingCheck InitHashCachingCheck InitHashCheck SetNewCachingPath ReadLocalFile InitResUrls NEXT_DNS GetTimeout GetResUrl
        GetResUrlOffset RetryTimes makeWWW makeWWWPure IsEncryptType SetEncryptSets GetEncryAssetBundleName GetEncryPath GetHashCheck IsLocalFile IsRemote IsInRemote
        IsNewCaching IsInCaching LocalPath LocalPathNoVer GetMixedRealABPath GetABOffset SaveFile CheckDir SaveLocalHash SaveCachingHash UpdateFileTxt UpdateCachingFileTxt
        CheckLocalHash GetDiffList GetResSize ShowConfirm TrackEvent ToJson GetTimeStamp GetFirstTimeStamp GetUserRandomClassify SetUserUniformProperty LoadBackground
        LoadFromCacheOrDownload CheckSaveFile ReWWW RegisterDownLoadFunc TriggerCheckLoaded LoadFromFileAsync LoadFromMemoryAsync RemapVariantName LoadAssetBundle
        LoadAssetBundleInternal LoadDependencies LoadAssetAsync LoadAssetBundleLoadAllAssetsAsync LoadLevelAsync GetLoadState GetLoadedAssetBundle IsIdle Count
        CheckLoadDependencies GetAssets UnloadAssetBundle UnloadAllUnusedBundle FIX_CHECK_LOADED_LIST ReWWW_Count _event_param m_ListToCallback OnEvent
        """)]
    [InlineData("Zuz.Base.BgDownloadFileMgr",
        "CHECK_SUM_NUM CHECK_SUM_BREAK_NUM MAX_DOWNLOAD_COUNT SetNewCachingPath GetNewCachingDataPath GetCurNewCachingDataPath InitCachingFileMgr SaveInfo CheckSum")]
    [InlineData("Zuz.Base.FSMgr.Instance", "Get Return isOccupate Print")]
    [InlineData("Zuz.Base.BaseLoader",
        "GetPlatformFolderForAssetBundles GetStreamAssetRelativePath GetPersistentRelativeUrl GetBasePersistentUrl GetShippedAssetsPath")]
    [InlineData("Zuz.Base.AndroidAssetLoader", "SetupAssetManager GetStreamAssetLength GetStreamAssetContent")]
    [InlineData("Zuz.Base.Config", "CH_RES_NAME_LIMIT IsTrue AddConfigs SetConfig IsMGameName IsChResName userData")]
    [InlineData("Zuz.Base.hashCheck()",
        "Entry GetVer GetCheckSum GetCheckSumStr GetEngineCrc GetSize CheckSame Update Remove ToJson ToBytes Parse ChooseMark op_Implicit")]
    [InlineData("LoadConfig()", "ALL SINGLE LEVEL LEVEL_OBJ Load Call GetAsset")]
    [InlineData("CallBackConfig", "ctor", false)]
    [InlineData("Zuz.Base.LoadedAssetBundle(Zuz.Base.CachedAssetBundle(), false)",
        "retryTime IsIdle MissOperate IsMem IsResValid IsDispose LoadAsset GetAsset ClearLoadState Dispose")]
    [InlineData("Zuz.Common.ABPathKey()", "keys configs Get GetInt")]
    [InlineData("Zuz.Common.ResKey()", "keys configs Get GetB GetInt GetBytes CalContent")]
    [InlineData("Zuz.Script.UPDATE_FLAG", "UPDATE_FLAG_NON UPDATE_FLAG_UPDATE UPDATE_FLAG_FIXEDUPDATE UPDATE_FLAG_LATEDUPDATE UPDATE_FLAG_TYPE_MAX")]
    [InlineData("Engine.World.Current:Create('Net', nil, Zuz.Script.Net):Get(Zuz.Script.Net)",
        "m_oSendRecycle m_oRecieveRecycle m_oRecieveQueue m_oRecieveMemPool m_nCurSocketID m_eReason m_SocketList m_ConnErrorCode m_IP m_Port")]
    [InlineData("Utility.FPSUtility()", "m_FpsAccumulator m_FpsNextPeriod currentFps m_nMinFps m_nMaxFps m_nFpsCount m_nTotalFps")]
    [InlineData("AssetsUpdator",
        "Log LogWarning LogFormat LogWarningFormat LogError LogErrorFormat GetFileVer CopyDic TrackEvent StartEvent RaiseError FetchJson InitAfterGetConfig")]
    public void EachNameAnswers(string owner, string names, bool hasMembers = true)
    {
        // Needed by expressions such as the one for Net, which creates its component in
        // Engine.World.Current.
        using var _ = stage.World.Use();
        // The assertion in Lua fails for an unknown class, so a misspelt owner is told apart from
        // missing members.
        lua.Run($"owner = {owner} assert(owner, 'nobody')");
        // For CallBackConfig it is enough that the class can be found; its list is not looked at.
        if (!hasMembers) return;
        // A null separator array makes Split cut at any white space, including the line breaks of
        // the raw strings. Only nil counts as missing, so a member whose value is false or 0 still
        // answers.
        var missing = names.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Where(name => lua.Run($"return owner['{name}']")[0] is null);
        // Comparing the whole list with an empty one makes a failure show all missing names of an
        // owner at once.
        Assert.Empty(missing);
    }

    [Fact]
    public void CallsThroughObjectsReachWhatBelongsToTheClass()
    {
        using var _ = stage.World.Use();
        // The colon passes the instance as an extra first argument to a method that other scripts
        // call with a dot on the class. The binding has to drop it, or the instance would be taken
        // for the handler.
        lua.Run("""
            paused = 0
            function pause() paused = paused + 1 end
            Zuz.Script.MainLoop.Instance:RegisterApplicationPauseHandler(pause)
            """);
        stage.World.Device.RaisePaused(true);
        // Removing through the object must find the handler that was added through it. Otherwise
        // the next pause would raise the count to 2.
        lua.Run("Zuz.Script.MainLoop.Instance:UnRegisterApplicationPauseHandler(pause)");
        stage.World.Device.RaisePaused(false);
        Assert.Equal(1, lua.Get<int>("paused"));
        lua.Run("Zuz.Base.Config.CH_RES_NAME_LIMIT = 5");
        // The name has five characters, exactly the limit just set, so the limit itself is still
        // allowed. It also shows that a static field written by a script reaches the C# code.
        Assert.Equal([true], lua.Run("return Zuz.Base.Config.IsChResName('12345')"));
        // The limit is static, so it is set to 4 again before anything else runs.
        lua.Run("Zuz.Base.Config.CH_RES_NAME_LIMIT = 4 patch(Zuz.Script.LuaManager, 'OnUpdate', function() frames = (frames or 0) + 1 end)");
        stage.Frames(3);
        // Without a function, patch takes the replacement away. It would otherwise stay on the
        // class and be called for later components too.
        lua.Run("patch(Zuz.Script.LuaManager, 'OnUpdate')");
        Assert.Equal(3, lua.Get<int>("frames"));
    }

    [Fact]
    public void TablesOfScriptsBecomeJson()
    {
        using var _ = stage.World.Use();
        // A table with a sequence becomes an array, one with named keys an object, and an empty
        // one {}. The empty table is spliced in as text because pairs gives no fixed order for two
        // keys. The outer parentheses drop the second result of gsub, the number of replacements,
        // which would make the result two values long.
        Assert.Equal(["""{"items":[1,{"a":"x"}],"none":{}}"""], lua.Run("""
            local text = Zuz.Base.AssetBundleManager.ToJson({ items = { 1, { a = 'x' } } }, 0)
            return (text:gsub('}$', ',"none":' .. Zuz.Base.AssetBundleManager.ToJson({}, 0) .. '}'))
            """));
        Assert.Equal(["""[1,{"a":"x"}]"""], lua.Run("return ResTag.ToJson({ 1, { a = 'x' } })"));
        // A coroutine has no form in JSON and becomes null, without disturbing the values before
        // it.
        Assert.Equal("""[1,{"a":"x"},null]""", Quib.JsonHelper.ToJson(lua.Run("return { 1, { a = 'x' }, coroutine.create(print) }")[0]!));
        var heard = "";
        // The event is static, so the handler has to be removed again below, or it would hear the
        // events of later tests.
        AssetBundleManager.trackEvent += Hear;
        lua.Run("Zuz.Base.AssetBundleManager.TrackEvent('x', { items = { 1, 0 / 0 } }, 0)");
        AssetBundleManager.trackEvent -= Hear;
        // 0 / 0 is not a number, which JSON cannot write, so it arrives as the text "NaN". Only
        // the start is compared because the event adds fields of its own after items.
        Assert.StartsWith("""{"items":[1,"NaN"],""", heard);
        // A table that contains itself must end in an error that a script can catch, not in
        // endless recursion.
        Assert.Throws<LuaException>(() => lua.Run("local ring = {} ring.ring = ring Zuz.Base.AssetBundleManager.ToJson(ring, 0)"));

        void Hear(string name, string text) => heard = text;
    }
}
