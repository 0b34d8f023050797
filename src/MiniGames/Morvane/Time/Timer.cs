namespace ZaviZaror
{
    /// <summary>Calls somebody each time some seconds have passed.</summary>
    public interface ITimer
    {
        bool IsRunning { get; }

        float DurationTime { get; }

        /// <summary>Seconds since it last called.</summary>
        float CurTime { get; }

        /// <summary>Seconds that it has run.</summary>
        float AllTime { get; }

        /// <summary>How often it has called.</summary>
        int TriggerCount { get; }

        /// <summary>What its maker gave it.</summary>
        object? custom { get; }

        /// <summary>It calls again and again.</summary>
        void Start();

        /// <summary>It calls once.</summary>
        /// <param name="destroySelf">It isn't needed any more then.</param>
        void StartOnce(bool destroySelf);

        void Pause();

        void Continue();

        void Restart();

        void Kill();
    }

    public interface ITimerManager
    {
        /// <summary>One that waits to be started.</summary>
        ITimer CreateTimer(Action<ITimer>? callback, float duration, object? custom = null);

        /// <summary>Calls every so many seconds.</summary>
        ITimer StartTimer(Action<ITimer>? callback, float duration, object? custom = null);

        /// <summary>Calls once, and is gone.</summary>
        ITimer StartOnceTimer(Action<ITimer>? callback, float duration, object? custom = null);

        /// <inheritdoc cref="StartOnceTimer(Action{ITimer}, float, object)"/>
        /// <param name="callbackFrame">Called in every frame until then.</param>
        ITimer StartOnceTimer(Action<ITimer>? callback, Action<ITimer>? callbackFrame, float duration, object? custom = null);
    }

    /// <summary>Makes timers. Whoever makes one through himself needn't end it.</summary>
    public sealed class TimerManager : ITimerManager
    {
        private TimerManager() { }

        public static ITimerManager Instance { get; } = new TimerManager();

        public ITimer CreateTimer(Action<ITimer>? callback, float duration, object? custom = null) =>
            new Morvane.Timer(callback, duration, custom);

        public ITimer StartTimer(Action<ITimer>? callback, float duration, object? custom = null)
        {
            var timer = CreateTimer(callback, duration, custom);
            timer.Start();
            return timer;
        }

        public ITimer StartOnceTimer(Action<ITimer>? callback, float duration, object? custom = null) =>
            StartOnceTimer(callback, null, duration, custom);

        public ITimer StartOnceTimer(Action<ITimer>? callback, Action<ITimer>? callbackFrame, float duration, object? custom = null)
        {
            var timer = new Morvane.Timer(callback, callbackFrame, duration, custom);
            timer.StartOnce(true);
            return timer;
        }
    }
}

namespace Morvane
{
    using ITimer = ZaviZaror.ITimer;

    /// <summary>Goes by the time of the game. It calls at most once a frame, and makes up for a long one in the next.</summary>
    public sealed class Timer(Action<ITimer>? callback, Action<ITimer>? callbackFrame, float duration, object? custom)
        : SceneObject, ITimer, IUpdate
    {
        private bool once;
        private bool destroySelf;

        public Timer(Action<ITimer>? callback, float duration, object? custom) : this(callback, null, duration, custom) { }

        public bool IsRunning { get; private set; }

        public float DurationTime { get; } = duration;

        public float CurTime { get; private set; }

        public float AllTime { get; private set; }

        public int TriggerCount { get; private set; }

        public object? custom { get; } = custom;

        public void Start() => (once, IsRunning) = (false, true);

        public void StartOnce(bool destroySelf)
        {
            once = true;
            this.destroySelf = destroySelf;
            IsRunning = true;
        }

        public void Pause() => IsRunning = false;

        public void Continue() => IsRunning = true;

        public void Restart()
        {
            CurTime = 0;
            AllTime = 0;
            TriggerCount = 0;
            IsRunning = true;
        }

        public void Kill() => Destroy();

        void IUpdate.Update()
        {
            if (!IsRunning) return;
            callbackFrame.Tell(this);
            var passed = World.Current.Clock.Delta;
            CurTime += passed;
            AllTime += passed;
            if (CurTime < DurationTime) return;
            CurTime -= DurationTime;
            TriggerCount++;
            callback.Tell(this);
            // It may have been started anew just now.
            if (!once) return;
            IsRunning = false;
            if (destroySelf) Destroy();
        }
    }
}
