#pragma warning disable CS8981
using BriskCrowdAges.Script.GameCore.Actor;
using Leader = BriskCrowdAges.Script.Player.Player;

namespace BriskCrowdAges.Script.GameCore.Collision.Runner
{
    /// <summary>What a gate does to a crowd.</summary>
    public enum DoorType
    {
        AddPeople,
        SubPeople,
        MultiplyPeoPle,
        DividePeoPle,
        AddDay,
        SubDay,
        AddWeek,
        SubWeek,
        AddMonth,
        SubMonth,
        AddYear,
        SubYear,
        MultiplyYear,
        DivideYear,
    }

    /// <summary>A gate with a number. Of two beside each other only one can be taken.</summary>
    public sealed class CollisionDoor : Engine.Component, ITriggerHooks
    {
        private const float SunkenAt = -6.5f, SinkTime = 0.35f;

        /// <summary>Where the crowd is when one sees the stars.</summary>
        private const float Ahead = 5;

        private readonly record struct Row(string Sign, string Unit, bool IsGood, Action<Leader, int> Use);

        private static readonly Row[] Rows =
        [
            new("+", "人", true, static (crowd, n) => crowd.AddPeople(n)),
            new("-", "人", false, static (crowd, n) => crowd.SubPeople(n)),
            new("x", "人", true, static (crowd, n) => crowd.AddPeople(crowd.BeLedActors.Count * (n - 1))),
            new("÷", "人", false, static (crowd, n) => crowd.SubPeople((int)((1 - 1f / n) * crowd.BeLedActors.Count))),
            new("+", "天", true, static (crowd, n) => crowd.Years += n / 365f),
            new("-", "天", false, static (crowd, n) => crowd.Years -= n / 365f),
            new("+", "周", true, static (crowd, n) => crowd.Years += n / 52f),
            new("-", "周", false, static (crowd, n) => crowd.Years -= n / 52f),
            new("+", "月", true, static (crowd, n) => crowd.Years += n / 12f),
            new("-", "月", false, static (crowd, n) => crowd.Years -= n / 12f),
            new("+", "年", true, static (crowd, n) => crowd.Years += n),
            new("-", "年", false, static (crowd, n) => crowd.Years -= n),
            new("x", "年", true, static (crowd, n) => crowd.Years *= n),
            new("÷", "年", false, static (crowd, n) => crowd.Years /= n),
        ];

        public DoorType DoorType;
        public TextRenderer Numtext = null!;

        /// <summary>What is counted.</summary>
        public TextRenderer text = null!;

        public TextRenderer? OutNumtext;
        public TextRenderer? Outtext;
        public int DeltaNum = 1;

        /// <summary>Hidden once it is used.</summary>
        public SceneObject Root = null!;

        /// <summary>The one beside it.</summary>
        public CollisionDoor? FriendDoor;

        public bool bActive = true;
        public SceneObject? RedDoor;
        public SceneObject? GreenDoor;

        private bool IsFactor => DoorType is DoorType.MultiplyPeoPle or DoorType.DividePeoPle or DoorType.MultiplyYear or DoorType.DivideYear;

        public void Init(DoorType inDoorType, int Num) => (DoorType, DeltaNum) = (inDoorType, Num);

        void ITriggerHooks.OnTriggerEnter(Collider other)
        {
            var crowd = other.Get<Leader>();
            if (!bActive || crowd == null) return;
            bActive = false;
            var row = Rows[(int)DoorType];
            World.Sounds.Play(row.IsGood ? "power up" : "debuff");
            row.Use(crowd, DeltaNum);
            if (FriendDoor != null)
            {
                FriendDoor.bActive = false;
                FriendDoor.Sink();
            }

            World.Effects.Play(row.IsGood ? "stars" : "smoke", crowd.Transform.Position + crowd.Transform.Forward * Ahead + Vector3.UnitY);
            Root.SetActive(false);
        }

        /// <summary>Into the ground, or it would stand between the crowd and the camera.</summary>
        private void Sink() => Root.Transform.LocalMoveYTo(SunkenAt, SinkTime).Ease(Ease.BackIn);

        protected override void OnStart()
        {
            Get<Collider>()!.IsTrigger = true;
            if (IsFactor && DeltaNum == 1) DeltaNum = 2;
            var row = Rows[(int)DoorType];
            (Numtext.Text, text.Text) = ($"{row.Sign}{DeltaNum}", Brisk.Units.Say(World, row.Unit).Trim());
            var hidden = row.IsGood ? RedDoor : GreenDoor;
            if (hidden != null) hidden.SetActive(false);
            if (OutNumtext != null) OutNumtext.Text = Numtext.Text;
            if (Outtext != null) Outtext.Text = text.Text;
        }
    }

    /// <summary>Attacks go three times as fast from here on.</summary>
    public sealed class UpGrade : Engine.Component, ITriggerHooks
    {
        private const float Factor = 3;

        void ITriggerHooks.OnTriggerEnter(Collider other)
        {
            var crowd = other.Get<Leader>();
            if (crowd == null) return;
            crowd.AttackSpeed *= Factor;
            foreach (var member in crowd.BeLedActors) member.AvatarActor!.Animator.Set("Speed", crowd.AttackSpeed);
            World.Sounds.Play("buff");
            Object.SetActive(false);
        }
    }
}

namespace BriskCrowdAges.Script.GameCore.Collision.Crowd
{
    /// <summary>Slides to and fro between two points.</summary>
    public sealed class MoveDoor : Engine.Component
    {
        public Transform LeftPos = null!;
        public Transform RightPos = null!;

        private float _alpha;
        private int _direction = 1;

        protected override void OnStart() => _alpha = World.Dice.Value;

        protected override void OnUpdate()
        {
            _alpha += Clock.Delta * _direction;
            if (_alpha < 0) _direction = 1;
            else if (_alpha > 1) _direction = -1;
            Transform.Position = Vector3.Lerp(LeftPos.Position, RightPos.Position, Math.Clamp(_alpha, 0, 1));
        }
    }

    /// <summary>Makes more of each member that runs through it, once for all gates of a group.</summary>
    public sealed class ToSplit : CrowdTouch
    {
        public int SplitNum = 1;
        public TextRenderer text = null!;
        public SplitGroup SplitGroup = null!;

        protected internal override void OnTouch(CrowdMember member)
        {
            var known = SplitGroup.HasSplitActors;
            if (member is not ActorBase { ActorType: ActorType.PlayerActor } actor || known.Contains(actor)) return;
            known.Add(actor);
            actor.DestroyEvent += SplitGroup.Clear;
            actor.Split(SplitNum - 1, known);
        }

        protected override void OnStart() => text.Text = $"X{SplitNum}";
    }

    public sealed class SplitGroup : Engine.Component
    {
        public List<ActorBase> HasSplitActors { get; } = [];

        public void Clear(ActorBase inActorBase) => HasSplitActors.Remove(inActorBase);
    }

    /// <summary>For tracks that say when they are over.</summary>
    public sealed class CollisionGameOver : Engine.Component;
}

namespace BriskCrowdAges.Script.GameCore.Collision.Crowd.CustomScene
{
    public sealed class CustomRotate : Engine.Component
    {
        /// <summary>Degrees a second about each axis.</summary>
        public Vector3 Speed;

        protected override void OnUpdate() => Transform.LocalRotation *= Rotation.FromEuler(Speed * Clock.Delta);
    }
}

namespace BriskCrowdAges.Script.GameCore.Collision
{
    /// <summary>An edge of the track.</summary>
    public sealed class bianjie : Engine.Component, ITriggerHooks
    {
        void ITriggerHooks.OnTriggerEnter(Collider other) => Mark(other.Get<Leader>(), false);

        void ITriggerHooks.OnTriggerExit(Collider other) => Mark(other.Get<Leader>(), true);

        private void Mark(Leader? crowd, bool isFree)
        {
            if (crowd == null) return;
            if (Vector3.Dot(crowd.Transform.Right, Transform.Position - crowd.Transform.Position) > 0) crowd.canMoveRight = isFree;
            else crowd.canMoveLeft = isFree;
        }
    }

    /// <summary>Marks the gates of a choice that other tracks have.</summary>
    public sealed class ChangeGameMode : Engine.Component
    {
        public SceneObject? Root;
        public ChangeGameMode? friend;
        public bool bGameOver;
    }
}
