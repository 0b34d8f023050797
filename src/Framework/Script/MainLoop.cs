/*
 * Passes each frame, fixed step and late step to the functions that LuaManager holds, and then to
 * one ObjectManager. OnCreate sets up what the later calls use: the object manager, the bundle
 * decryptor, the object pool and the first time stamp. OnDestroy unsubscribes from the device
 * before it takes the manager and the pool down. Pause and focus events go from the device through
 * this component to static delegates, to which handlers can be added without an instance.
 */
using Zuz.Base;

namespace Zuz.Script;

/// <summary>Where each frame enters the client: first the scripts' own functions, then their objects.</summary>
[NotForContent]
public class MainLoop : Component
{
    public delegate void ApplicationPauseHandler(bool pauseStatus);
    public delegate void ApplicationFocusHandler(bool focusStatus);

    private const double LongestDoublePress = 0.5;

    public static readonly string AssetBundleEncryptKey = BundleCipher.Key;
    public static MainLoop? Instance;
    public static ApplicationPauseHandler? OnApplicationPauseHandler;
    public static ApplicationFocusHandler? OnApplicationFocusHandler;

    [NotStored]
    public ObjectManager? m_ObjectManager;

    private double m_LastUpdateTime;
    /// <summary>
    /// Starts below zero so that a first press at clock 0 is 1 away from it and counts as single.
    /// </summary>
    private double lastEscape = -1;

    /// <summary>
    /// The delegate is static, so a handler and its target stay referenced until unregistered; one
    /// added twice must be removed twice.
    /// </summary>
    public static void RegisterApplicationPauseHandler(ApplicationPauseHandler handler) => OnApplicationPauseHandler += handler;

    public static void UnRegisterApplicationPauseHandler(ApplicationPauseHandler handler) => OnApplicationPauseHandler -= handler;

    public static void RegisterApplicationFocusHandler(ApplicationFocusHandler handler) => OnApplicationFocusHandler += handler;

    public static void UnRegisterApplicationFocusHandler(ApplicationFocusHandler handler) => OnApplicationFocusHandler -= handler;

    /// <summary>Deciphers a bundle; called on the thread that reads it.</summary>
    public byte[] Decryptor(byte[] content, string assetBundleName) => BundleCipher.Decipher(content, assetBundleName);

    protected override void OnCreate()
    {
        Instance = this;
        m_ObjectManager = new();
        EncryptResourceWorker.Decryptor = Decryptor;
        GameObjectPool.Initialize();
        m_LastUpdateTime = Clock.RealTime;
        World.Device.Paused += OnApplicationPause;
        World.Device.FocusChanged += OnApplicationFocus;
    }

    protected override void OnUpdate()
    {
        var delta = (float)(Clock.RealTime - m_LastUpdateTime);
        // Kept before the scripts run: one that fails in each frame must not see an ever longer one.
        m_LastUpdateTime = Clock.RealTime;
        // A script's exception still leaves this method, but only after the objects were updated
        // and the back key was read.
        try
        {
            if (LuaManager.Instance != null) LuaManager.Instance.UpdateFunc?.Invoke(delta * Clock.Scale);
        }
        finally
        {
            // At scale 0.5 a frame of 0.02 arrives as 0.01; at scale 0 the update still runs, with
            // 0.
            m_ObjectManager?.Update(delta * Clock.Scale);
            if (World.Input.DidKeyGoDown(Key.Back)) ClickBack();
        }
    }

    protected override void OnFixedUpdate()
    {
        try
        {
            if (LuaManager.Instance != null) LuaManager.Instance.FixedUpdateFunc?.Invoke(Clock.FixedStep);
        }
        finally
        {
            m_ObjectManager?.FixedUpdate(Clock.FixedStep);
        }
    }

    protected override void OnLateUpdate()
    {
        try
        {
            if (LuaManager.Instance != null) LuaManager.Instance.LateUpdateFunc?.Invoke();
        }
        finally
        {
            m_ObjectManager?.LateUpdate();
        }
    }

    protected override void OnDestroy()
    {
        World.Device.Paused -= OnApplicationPause;
        World.Device.FocusChanged -= OnApplicationFocus;
        m_ObjectManager?.Destroy();
        GameObjectPool.Destroy();
    }

    private void ClickBack()
    {
        // Each press is compared with the one just before it, so presses at 10.0, 10.3 and 10.6
        // report false, true, true. A gap of exactly 0.5 is single.
        var isDoubled = Clock.RealTime - lastEscape < LongestDoublePress;
        lastEscape = Clock.RealTime;
        if (LuaManager.Instance != null) LuaManager.Instance.ClickBackBtn?.Invoke(isDoubled);
    }

    private void OnApplicationPause(bool pauseStatus) => OnApplicationPauseHandler.Tell(handler => handler(pauseStatus));

    private void OnApplicationFocus(bool focusStatus) => OnApplicationFocusHandler.Tell(handler => handler(focusStatus));
}
