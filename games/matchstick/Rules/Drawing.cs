using BriskHuoChaiRen.Script.Manager.Main;
using Events = BriskHuoChaiRen.Script.Manager.EventManager.EventManager;

namespace BriskHuoChaiRen.Script
{
    /// <summary>Lets a finger draw one line before the level begins. It cannot be drawn through things.</summary>
    public sealed class DrawLine : Component
    {
        /// <summary>After an obstacle the finger must come back so near to the last point, in squared steps.</summary>
        private const float BackAgain = 5;

        /// <summary>Only the middle of the line is stopped by things: a bridge begins on the ledge where the finger does, not behind it.</summary>
        private const float Core = 0.2f;

        /// <summary>The square of the least step, in dots of the screen.</summary>
        public float Distance = 60;

        public SceneObject LinePrefab = null!;

        private Pen pen = null!;

        private static MainManager Game => MainManager.Instance!;

        public void SpawnLine()
        {
            if (Game.Line != null) Game.Line.Object.DestroyNow();
            Game.Line = World.Instantiate(LinePrefab, Game.GameRoot.Transform).Get<Line.Line>();
            pen.Line = Game.Line!.Object;
        }

        protected override void OnStart()
        {
            pen = Object.Add<Pen>();
            var line = LinePrefab.Get<Line.Line>()!;
            pen.LeastStep = MathF.Sqrt(Distance) * 2 * Game.mainCamera.HalfHeight / World.Device.ScreenSize.Y;
            pen.Width = line.width * Core;
            pen.Ink = line.maxIndex * pen.LeastStep;
            pen.Return = MathF.Sqrt(BackAgain) * pen.LeastStep;
            pen.Blocks = PhysicsSpace.Visible;
            pen.Passes = thing => thing.IsTrigger;
            pen.Began += SpawnLine;
            pen.Done += () =>
            {
                if (!World.Input.WasTaken) Game.LevelStart();
                else Game.Line!.Object.Destroy();
            };
        }

        protected override void OnUpdate() => pen.Enabled = !Game.GameStart;
    }
}

namespace BriskHuoChaiRen.Script.Line
{
    /// <summary>A drawn line. From the start on it falls as one solid thing.</summary>
    public sealed class Line : Component, IContactHooks
    {
        /// <summary>Faster things spray sparks, but not all the time.</summary>
        private const float SlowestBlow = 2;
        private const double Pause = 0.2;

        /// <summary>How thick it is.</summary>
        public float width = 0.2f;

        /// <summary>The ink ends after so many points.</summary>
        public int maxIndex = 200;

        private double next;

        void IContactHooks.OnContactEnter(Contact contact)
        {
            if (contact.Speed < SlowestBlow || Clock.Time < next || contact.OtherBody == null) return;
            next = Clock.Time + Pause;
            World.Effects.Play("sparks", contact.Point);
            World.Sounds.Play("spark", 0.6f);
        }

        public void AddPoint(Vector3 point)
        {
            foreach (var stroke in Object.GetAllBelow<LineRenderer>())
                if (stroke.Points.Count < maxIndex) stroke.Points.Add(point);
        }

        public void GameStart()
        {
            Get<SoundSource>()!.Stop();
            Strokes.MakeSolid(Object, width);
            SetSimulated(true);
        }

        public void SetSimulated(bool bsimulated) => Get<Body2D>()!.Enabled = bsimulated;

        protected override void OnCreate()
        {
            SetSimulated(false);
            Events.AddEvent(MainManager.StartEvent, GameStart);
        }
    }
}
