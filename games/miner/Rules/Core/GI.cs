/*
 * Gives static access to the services, looking each one up anew whenever it is asked for, so a
 * caller gets the one that is current at that moment. RoutineMgr, EventCtrl and CmdCtrl are three
 * views of the same current scene, and all are null while there is none.
 */
using Morvane;

namespace ZaviZaror;

/// <summary>Where everybody finds the services of the game.</summary>
public static class GI
{
    public const string Version = "1.4.8 - 2021.06.07";

    public static ISceneController SceneCtrl => SceneController.Instance;

    public static IRoutineManager? RoutineMgr => SceneCtrl.CurScene;

    public static IEventOperation? EventCtrl => SceneCtrl.CurScene;

    public static ICommandOperation? CmdCtrl => SceneCtrl.CurScene;

    public static IUIManager UIMgr => UIManager.Instance;

    public static IAlertManager AlertMgr => AlertManager.Instance;

    public static IEngineObjectPoolManager PoolMgr => EngineObjectPoolManager.Instance;

    public static ITimerManager TimerMgr => TimerManager.Instance;

    public static IAssetsManager AssetMgr => AssetsManager.Instance;

    public static ISpriteManager SpriteMgr => SpriteManager.Instance;

    /// <summary>Null until the game has begun.</summary>
    public static IAudioManager? AudioMgr => AudioManager.Instance;

    /// <summary>
    /// Set by UniformScene's Init, and null again once that scene is destroyed.
    /// </summary>
    public static IClownController? ClownCtrl => ClownController.Instance;

    public static IGameSetting Settings => GameSetting.Instance;

    public static DataManager Data => DataManager.Instance;

    public static IEffectMannager Effect => EffectManager.Instance;
}
