using Brisk;
using BriskHuoChaiRen.Script.Manager.Main;
using Events = BriskHuoChaiRen.Script.Manager.EventManager.EventManager;

namespace BriskHuoChaiRen.Script.Collision
{
    /// <summary>Ends the level when one of some things touches it.</summary>
    public sealed class CollisionToEnd : Component, IContactHooks, ITriggerHooks
    {
        private const float BurnTime = 1;

        /// <summary>It is a loss; else a win.</summary>
        public bool isOverOrNext;

        /// <summary>The drawn line counts, too.</summary>
        public bool includeLine;

        public List<SceneObject> Collisions = [];

        [field: NotStored] public bool overed { get; private set; }

        /// <summary>It was the line that has touched it.</summary>
        [field: NotStored] public bool IsByLine { get; private set; }

        public void AddCollision(SceneObject thing) => Collisions.Add(thing);

        public void AddLineToCollisions(SceneObject line) { }

        void IContactHooks.OnContactEnter(Contact contact) => Touch(contact.OtherObject);

        void ITriggerHooks.OnTriggerEnter(Collider other) => Touch(other.Body is var body && body != null ? body.Object : other.Object);

        private void Touch(SceneObject other)
        {
            var line = MainManager.Instance!.Line;
            var isLine = includeLine && line != null && other == line.Object;
            if (!isLine && !Collisions.Contains(other)) return;
            if (!overed) IsByLine = isLine;
            ChangeLevel();
        }

        private void ChangeLevel()
        {
            var game = MainManager.Instance!;
            if (!game.GameStart || game.LevelIsOver || overed) return;
            overed = true;
            if (!isOverOrNext)
            {
                game.Succeed();
                return;
            }

            game.LevelIsOver = true;
            Object.SetActive(false);
            game.Effect.PlayOnce(game.Audios.FailedEffect);
            game.StartRoutine(GameFunctions.WaitSecondToDo(game.Failed, BurnTime));
            game.SpawnDeathEffect(Transform.Position, 2 * BurnTime);
        }
    }
}

namespace BriskHuoChaiRen.Script.Custom
{
    using BriskHuoChaiRen.Script.Collision;

    /// <summary>Drops things as long as the level runs.</summary>
    public sealed class airplane : Component
    {
        public SceneObject Bullet = null!;

        /// <summary>From the plane to where they appear.</summary>
        public Vector3 Offset;

        /// <summary>Seconds from one to the next.</summary>
        public float interval = 1;

        /// <summary>Whom they must not touch.</summary>
        public CollisionToEnd CollisionToEnd = null!;

        private readonly List<SceneObject> temps = [];

        public void StartSpawn() => CallLater(SpawnBullet, 0, interval);

        protected override void OnStart() => Events.AddEvent(MainManager.StartEvent, StartSpawn);

        protected override void OnDestroy()
        {
            foreach (var bullet in temps) bullet.Destroy();
        }

        private void SpawnBullet()
        {
            var bullet = World.Instantiate(Bullet, Transform.Position + Offset, Quaternion.Identity, MainManager.Instance!.GameRoot.Transform);
            bullet.SetActive(true);
            World.Sounds.Play("whoosh 1", 0.5f);
            // One sees whom it came from.
            Transform.PunchScale(new(0.16f, -0.12f, 0.16f), 0.3f, 2);
            CollisionToEnd.AddCollision(bullet);
            temps.Add(bullet);
        }
    }
}

namespace BriskHuoChaiRen.Script.Custom
{
    /// <summary>Comes with one leap when the matchstick man is safe.</summary>
    public sealed class Brother : Component
    {
        private const float Height = 1.6f, Seconds = 0.5f;

        /// <summary>To the right.</summary>
        public float Way;

        public void Join()
        {
            Transform.JumpTo(Transform.Parent!.ToWorld(Transform.LocalPosition + new Vector3(Way, 0, 0)), Height, Seconds);
            Object.Feel(Mood.Grin);
        }
    }

    /// <summary>Looks over the edge of the table, and lives with whoever is in danger there.</summary>
    public sealed class Guest : Component
    {
        private const float Height = 0.7f, Seconds = 1.1f;
        private const int Hops = 3;

        public void Fear() => Object.Feel(Mood.Scared);

        public void Cheer()
        {
            Object.Feel(Mood.Grin);
            Transform.Hop(Height, Seconds, Hops);
        }
    }
}

namespace BriskHuoChaiRen.Script.GameStart
{
    /// <summary>Stands still until the line is drawn.</summary>
    public sealed class StartSimulated : Component
    {
        public Vector2 Velocity;

        /// <summary>From then on it falls and is pushed.</summary>
        public bool bSimulatedWhenStart = true;

        /// <summary>Keeps its speed, whatever it meets.</summary>
        public bool sustain;

        private Body2D _rigidbody2D = null!;

        protected override void OnCreate()
        {
            _rigidbody2D = Object.GetOrAdd<Body2D>();
            // Nobody can draw through it meanwhile.
            _rigidbody2D.Kind = BodyKind.Static;
            Events.AddEvent(MainManager.StartEvent, _StartSimulated);
        }

        /// <summary>Goes no farther.</summary>
        public void Arrive(ClipPlayer motions)
        {
            sustain = false;
            _rigidbody2D.Velocity = default;
            motions.Play("cheer", 0.15f);
        }

        protected override void OnUpdate()
        {
            if (sustain && MainManager.Instance!.GameStart) _rigidbody2D.Velocity = new(Velocity, 0);
        }

        private void _StartSimulated()
        {
            _rigidbody2D.Enabled = bSimulatedWhenStart;
            _rigidbody2D.Kind = BodyKind.Dynamic;
            _rigidbody2D.Velocity = new(Velocity, 0);
        }
    }

    /// <summary>Begins to move when the line is drawn.</summary>
    public sealed class StartAnimation : Component
    {
        public void PlayAnimation()
        {
            if (Get<Animator>() is var animator && animator != null) animator.Play("Default");
        }

        protected override void OnCreate() => Events.AddEvent(MainManager.StartEvent, PlayAnimation);
    }
}

namespace BriskHuoChaiRen.Script.Light
{
    /// <summary>Glows in a colour of its own.</summary>
    public sealed class luminous : Component
    {
        public Color TargetColor = Color.White;

        protected override void OnStart()
        {
            var shown = Get<Renderer>()!;
            shown.Material = MainManager.Instance!.LightMaterial;
            if (shown.OwnMaterial() is { } own) own.Values.Set("_MainColor", TargetColor);
        }
    }
}
