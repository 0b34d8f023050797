using Brisk;
using BriskCrowdAges.Script.GameCore.Actor;
using BriskCrowdAges.Script.GameCore.Level;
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
    public sealed class CollisionDoor : AgeGate<Leader, DoorType>
    {
        /// <summary>Where the crowd is when one sees the stars.</summary>
        private const float Ahead = 5;

        public TextRenderer Numtext = null!;
        public TextRenderer? OutNumtext;
        public TextRenderer? Outtext;
        public SceneObject? RedDoor;
        public SceneObject? GreenDoor;

        public CollisionDoor? FriendDoor { get => (CollisionDoor?)Beside; set => Beside = value; }

        public bool bActive { get => IsOpen; set => IsOpen = value; }

        protected override GateSum Sum => new(DoorType switch
        {
            DoorType.MultiplyPeoPle or DoorType.MultiplyYear => 'x',
            DoorType.DividePeoPle or DoorType.DivideYear => '÷',
            _ => (int)DoorType % 2 == 0 ? '+' : '-',
        }, DeltaNum);

        /// <summary>Four kinds count people, the last four years, two each other unit.</summary>
        protected override int Unit => Math.Clamp((int)DoorType / 2 - 1, 0, 4);

        protected override void OnTake(Leader crowd)
        {
            base.OnTake(crowd);
            World.Effects.Play(IsGood ? "stars" : "smoke", crowd.Transform.Position + crowd.Transform.Forward * Ahead + Vector3.UnitY);
        }

        protected override void OnStart()
        {
            base.OnStart();
            if (Sum.IsFactor && DeltaNum == 1) DeltaNum = 2;
            Numtext.Text = Sum.ToString();
            text.Text = UnitWord.Trim();
            var hidden = IsGood ? RedDoor : GreenDoor;
            if (hidden != null) hidden.SetActive(false);
            if (OutNumtext != null) OutNumtext.Text = Numtext.Text;
            if (Outtext != null) Outtext.Text = text.Text;
        }
    }

    /// <summary>Attacks go three times as fast from here on.</summary>
    public sealed class UpGrade : Landmark<Leader>
    {
        private const float Factor = 3;

        protected override void OnReach(Leader crowd)
        {
            crowd.AttackSpeed *= Factor;
            foreach (var member in crowd.BeLedActors) member.AvatarActor!.Animator.Set("Speed", crowd.AttackSpeed);
            World.Sounds.Play("buff");
            Object.SetActive(false);
        }
    }
}

namespace BriskCrowdAges.Script.GameCore.Collision.Crowd
{
    public sealed class MoveDoor : Slides;

    /// <summary>Makes more of each member that runs through it, once for all gates of a group.</summary>
    public sealed class ToSplit : Multiplies
    {
        public SplitGroup SplitGroup = null!;

        protected override Engine.Component Group => SplitGroup;
    }

    public sealed class SplitGroup : Engine.Component
    {
        public List<ActorBase> HasSplitActors => [.. World.FindAll<ActorBase>().Where(actor => actor.Multiplied.Contains(this))];

        public void Clear(ActorBase inActorBase) => inActorBase.Multiplied.Remove(this);
    }

    /// <summary>For tracks that say when they are over.</summary>
    public sealed class CollisionGameOver : Engine.Component;
}

namespace BriskCrowdAges.Script.GameCore.Collision.Crowd.CustomScene
{
    public sealed class CustomRotate : Kit.Spin;
}

namespace BriskCrowdAges.Script.GameCore.Collision
{
    /// <summary>An edge in the track: whoever runs on one side of it stays there.</summary>
    public sealed class bianjie : Landmark<Leader>
    {
        /// <summary>Before and behind its middle it keeps the crowd together; 0 leaves that to the edges of the track.</summary>
        public float HalfLength;

        /// <summary>From there to the feet of the nearest.</summary>
        private const float Gap = 0.6f;

        /// <summary>Before it they make way, so many units aside for each that they run.</summary>
        private const float Slope = 0.6f;

        protected override void OnReach(Leader crowd) => Mark(crowd, false);

        protected override void OnPass(Leader crowd) => Mark(crowd, true);

        protected override void OnLateUpdate()
        {
            var crowd = RunLevel.Instance!.MainPlayer;
            if (HalfLength == 0 || crowd == null) return;
            var side = MathF.Sign(Transform.ToLocal(crowd.Transform.Position).X);
            foreach (var member in crowd.BeLedActors)
            {
                var place = Transform.ToLocal(member.Transform.Position);
                var least = Gap - Math.Max(0, -HalfLength - place.Z) * Slope;
                if (place.Z < HalfLength && side * place.X < least) member.Transform.Position = Transform.ToWorld(place with { X = side * least });
            }
        }

        private void Mark(Leader crowd, bool isFree)
        {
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
