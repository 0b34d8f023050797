using System.Globalization;

namespace RazoRadidEnter;

/// <summary>Tells how long the fight has lasted, and the time of the day.</summary>
public sealed class TimeMgr : Manager<TimeMgr>
{
    /// <summary>Whole seconds since the bell.</summary>
    public int FightTime { get; private set; }

    public void Init() => Hear(SendType.TimeUpdate, OnTimeUpdate);

    /// <summary>Since 1970, in whole seconds or in milliseconds.</summary>
    public long GetTimeStamp(bool bflag)
    {
        var time = DateTime.UtcNow - DateTime.UnixEpoch;
        return (long)Math.Round(bflag ? time.TotalSeconds : time.TotalMilliseconds);
    }

    public string GetTimeDesc() => DateTime.Now.ToString(CultureInfo.CurrentCulture);

    private void OnTimeUpdate(object[] values)
    {
        if (values is [int seconds]) FightTime = seconds;
    }
}

/// <summary>Goes to another scene, with the loading screen in between.</summary>
public sealed class LoadSceneMgr : Singleton<LoadSceneMgr>
{
    /// <param name="syn">Goes on without waiting until the scene is there.</param>
    public void LoadScene(string sceneName, GameState nextState, bool syn)
    {
        var scene = World.Scenes.Find(sceneName);
        GameStateMgr.Instance.SwitchState(GameState.Loading);
        LocalAssetMgr.Instance.Load_Scene(sceneName);
        if (syn) GameStateMgr.Instance.SwitchState(nextState);
        else CoDelegator.Coroutine(LoadSceneAsyn(scene, nextState));
    }

    private static System.Collections.IEnumerator LoadSceneAsyn(Scene scene, GameState nextState)
    {
        while (!scene.IsLoaded)
        {
            Send.SendMsg(SendType.LoadingProgress, 0f);
            yield return null;
        }

        GameStateMgr.Instance.SwitchState(nextState);
    }
}
