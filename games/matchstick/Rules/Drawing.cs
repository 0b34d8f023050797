using Brisk;
using BriskHuoChaiRen.Script.Manager.Main;
using Events = BriskHuoChaiRen.Script.Manager.EventManager.EventManager;

namespace BriskHuoChaiRen.Script
{
    /// <summary>Lets a finger draw one line before the level begins. It cannot be drawn through things.</summary>
    public sealed class DrawLine : Component
    {
        /// <summary>After an obstacle the finger must come back so near to the last point, in squared steps.</summary>
        private const float BackAgain = 5;

        /// <summary>The square of the least step, in dots of the screen.</summary>
        public float Distance = 60;

        public SceneObject LinePrefab = null!;

        private Vector2? lastpoint;
        private bool IsDown, bBreak;

        private static MainManager Game => MainManager.Instance!;

        public void SpawnLine()
        {
            if (Game.Line != null) Game.Line.Object.DestroyNow();
            Game.Line = World.Instantiate(LinePrefab, Game.GameRoot.Transform).Get<Line.Line>();
        }

        protected override void OnUpdate()
        {
            if (Game.GameStart) return;
            var input = World.Input;
            if (input.WentDown && !GameFunctions.IsPointerOverUiElement())
            {
                SpawnLine();
                (IsDown, lastpoint, bBreak) = (true, null, false);
            }

            if (IsDown && input.IsHeld) Draw(input.Position);
            if (!input.WentUp || !IsDown) return;
            (IsDown, bBreak, lastpoint) = (false, false, null);
            Game.LevelStart();
        }

        private void Draw(Vector2 finger)
        {
            var point = PlaceOf(finger);
            if (lastpoint is { } last)
            {
                var square = Vector2.DistanceSquared(finger, last);
                if (square <= Distance) return;
                // Also across what is thinner than a quick stroke is long.
                if (World.Physics2D.Line(PlaceOf(last), point, triggers: false) is not null)
                {
                    bBreak = true;
                    return;
                }

                if (bBreak && square >= Distance * BackAgain) return;
            }

            (lastpoint, bBreak) = (finger, false);
            Game.Line!.AddPoint(point);
        }

        private static Vector3 PlaceOf(Vector2 finger) => Game.mainCamera.ScreenToWorld(new(finger, 0)) with { Z = 0 };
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

        private readonly List<Vector2> _points = [];
        private LineRenderer[] strokes = [];
        private double next;

        public IReadOnlyList<Vector2> Points => _points;

        void IContactHooks.OnContactEnter(Contact contact)
        {
            if (contact.Speed < SlowestBlow || Clock.Time < next || contact.OtherBody == null) return;
            next = Clock.Time + Pause;
            World.Effects.Play("sparks", contact.Point);
        }

        public void AddPoint(Vector3 point)
        {
            if (_points.Count >= maxIndex) return;
            _points.Add(new(point.X, point.Y));
            foreach (var stroke in strokes) stroke.Points.Add(point);
        }

        public void GameStart()
        {
            Get<SoundSource>()!.Stop();
            if (_points.Count == 1) AddPoint(new(_points[0] + new Vector2(0.01f, 0), 0));
            Strokes.MakeSolid(Object, _points, width);
            SetSimulated(true);
        }

        public void SetSimulated(bool bsimulated) => Get<Body2D>()!.Enabled = bsimulated;

        protected override void OnCreate()
        {
            strokes = Object.GetAllBelow<LineRenderer>();
            SetSimulated(false);
            Events.AddEvent(MainManager.StartEvent, GameStart);
        }

        protected override void OnDestroy() => Events.RemoveEvent(MainManager.StartEvent, GameStart);
    }
}
