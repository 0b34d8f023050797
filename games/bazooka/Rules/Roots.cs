using RocketRound.Server;

namespace RocketRound.Common
{
    /// <summary>For the services of a level.</summary>
    public abstract class SystemRoot : Component
    {
        protected TimerSvc? timerSvc;

        public virtual void InitSys() => timerSvc = TimerSvc.Instance;
    }

    /// <summary>For what a level shows for a while.</summary>
    public abstract class WindRoot : Component
    {
        /// <summary>Only while it is shown.</summary>
        protected TimerSvc? timerSvc;

        public bool GetWndState() => Object.IsSelfActive;

        public void SetWndState(bool isActive)
        {
            if (GetWndState() != isActive) Object.SetActive(isActive);
            if (isActive) InitWnd();
            else ClearWnd();
        }

        protected virtual void InitWnd() => timerSvc = TimerSvc.Instance;

        protected virtual void ClearWnd() => timerSvc = null;
    }
}

namespace RocketRound.View
{
    /// <summary>A few words that go by themselves.</summary>
    public sealed class Cry : Common.WindRoot
    {
        private const int Milliseconds = 1600;

        protected override void InitWnd()
        {
            base.InitWnd();
            Transform.PunchScale(new(0.25f), 0.4f);
            timerSvc!.AddTimerTask(_ => SetWndState(false), Milliseconds);
        }
    }
}
