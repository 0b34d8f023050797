/*
 * Puts on the track what stops, turns, joins or kills people. Landmarks answer to the crowd as a
 * whole, touch objects to a single member, and the drum to bullets. CrowdPoint and Turn hold the
 * crowd through bCanMove and have to set it again, or it stands for ever. A xianjingTrigger
 * springs its xianjingbase when the crowd comes and resets it some time after the crowd has left;
 * the trap itself decides whom it kills. Deaths go through ActorBase.Dead, which ignores those
 * already fallen and takes our own out of the crowd.
 */
using Brisk;
using BriskCrowdAges.Script.Data;
using BriskCrowdAges.Script.GameCore.Actor;
using BriskCrowdAges.Script.GameCore.Bullet;
using BriskCrowdAges.Script.GameCore.Collision.Runner.xianjing;
using BriskCrowdAges.Script.GameCore.Level;
using BriskCrowdAges.Script.Manager.SoundManager;
using Leader = BriskCrowdAges.Script.Player.Player;

namespace BriskCrowdAges.Script.GameCore.Collision.Runner
{
    /// <summary>Enemies on the track: the crowd stands still until all of them are gone.</summary>
    public sealed class CrowdPoint : Landmark<Leader>
    {
        public int EnemyNum;
        public List<ActorBase> Enemies = [];

        private bool isGlad;

        public void RemoveActor(ActorBase inActorBase)
        {
            // Remove is false for somebody not on the list, so only taking off the last one listed
            // frees the crowd.
            if (Enemies.Remove(inActorBase) && Enemies.Count == 0) RunLevel.Instance!.MainPlayer!.bCanMove = true;
        }

        protected override void OnReach(Leader crowd)
        {
            foreach (var enemy in Enemies)
            {
                enemy.ChangeState(AttackState.MoveAttack);
                // With a goal of its own an enemy is pulled at full strength instead of half: at a
                // MoveSpeed of 2500 about 41.7, not 20.8. The setter calls Follow, which needs the
                // state set just before.
                enemy.movementComponent.target = crowd.Transform;
            }

            crowd.bCanMove = false;
        }

        protected override void OnStay(Leader crowd)
        {
            // The fallen lie for three seconds before they are destroyed, and the crowd waits for
            // that. In between isWon is true and they cheer. An empty list counts as all gone, so
            // the crowd may go at once.
            crowd.bCanMove = Enemies.TrueForAll(static enemy => enemy.IsDestroyed);
            var isWon = !crowd.bCanMove && Enemies.TrueForAll(static enemy => enemy.IsDestroyed || !enemy.bLive);
            // Acts only when the answer changes, or the clip and the sound would start anew at
            // each call. The change back to false returns members to the clip of the crowd's
            // state.
            if (isWon != isGlad) Rejoice(crowd, isGlad = isWon);
            if (crowd.bCanMove) Enemies.Clear();
        }

        /// <summary>Until the way is free they hop.</summary>
        private void Rejoice(Leader crowd, bool isWon)
        {
            if (isWon) World.Sounds.Play("cheer small", 0.5f);
            foreach (var member in crowd.BeLedActors)
                if (isWon) member.animationComponent.PlayAnimation(RunLevel.Instance!.AnimationData.CheerClip);
                else member.ChangeState(crowd.AttackState);
        }
    }

    /// <summary>A bend of the track.</summary>
    public sealed class Turn : Landmark<Leader>
    {
        /// <summary>Where it leads, and in which direction.</summary>
        public Transform OutForward = null!;

        public float time = 2;

        protected override void OnReach(Leader crowd)
        {
            crowd.bCanMove = false;
            // The anchor moves, not the crowd's own transform. Turning and moving take the same
            // time, so both end together.
            var anchor = crowd.HuaGui.Transform;
            var angles = Rotation.ToEuler(Rotation.Towards(OutForward.Forward));
            anchor.TurnTo(angles, time).Ease(Ease.Linear);
            // The middle point keeps the anchor's height; only the end takes that of OutForward.
            var way = new Spline([anchor.Position, new(Transform.Position.X, anchor.Position.Y, Transform.Position.Z), OutForward.Position]);
            anchor.MoveAlong(way, time).OnDone(() =>
            {
                crowd.bCanMove = true;
                // Sets the exact angles at the end, whatever the turn has left.
                anchor.Euler = angles;
            });
        }
    }

    /// <summary>An oil drum. The last of some bullets makes it burst.</summary>
    public sealed class youtong : CrowdMember, IBulletTarget
    {
        private const float Grown = 0.5f, Gone = 1;
        /// <summary>
        /// Sides are the numbers of ActorType, 0 and 1, so 2 belongs to neither.
        /// </summary>
        private const int NoSide = 2;

        private readonly List<CrowdMember> near = [];

        /// <summary>How many bullets it takes.</summary>
        public int num = 1;

        public float radius = 5;
        public SceneObject? baoZha;
        public Sound? baoZhaAudio;

        public void BaoZha()
        {
            if (baoZha != null)
            {
                var burst = World.Instantiate(baoZha, Transform.Position, Transform.Rotation);
                burst.Transform.ScaleTo(2, Grown);
                burst.Destroy(Gone);
            }

            if (baoZhaAudio != null) SoundManager.Instance.PlaySound(baoZhaAudio, baoZhaAudio.Seconds / 2);
            World.System<Crowds>().Collect(Transform.Position, radius, near);
            // Calls Dead and not TakeHit, so even an enemy with three hits left falls at once, and
            // our own people fall as well. Other drums in reach are passed over.
            foreach (var member in near)
                if (member is ActorBase actor) actor.Dead();
        }

        protected override void OnCreate() => (Side, IsLed) = (NoSide, true);

        void IBulletTarget.OnBullet()
        {
            // Compares before it counts down: with num 3 the bullets see 3, 2 and 1, and the third
            // one bursts it. Starting at 0 it takes hits without bursting.
            if (num-- != 1) return;
            Object.SetActive(false);
            BaoZha();
        }
    }

    /// <summary>A plate in the ground that sets off a trap while the crowd stands on it.</summary>
    public sealed class xianjingTrigger : Landmark<Leader>
    {
        private const float Way = -0.1f, Seconds = 0.1f;

        public xianjingbase xianjing = null!;

        /// <summary>After the crowd has left, until the trap is set again.</summary>
        public float time;

        public SceneObject Button = null!;

        protected override void OnReach(Leader crowd)
        {
            xianjing.xianjingChufa();
            Button.Transform.LocalMoveZTo(Way, Seconds);
        }

        protected override void OnPass(Leader crowd)
        {
            // The plate comes up at once, but the trap stays sprung for the given time.
            StartRoutine(GameFunctions.WaitSecondToDo(xianjing.xianjingBack, time));
            Button.Transform.LocalMoveZTo(0, Seconds);
        }
    }

    /// <summary>Somebody who waits to be taken along.</summary>
    public sealed class qiujiuxiaoren : CrowdTouch
    {
        protected override void OnTouch(CrowdMember member)
        {
            if (member is not ActorBase { ActorType: ActorType.PlayerActor }) return;
            Object.SetActive(false);
            RunLevel.Instance!.MainPlayer!.AddPeople(1);
            World.Sounds.Play("hello");
        }
    }

    /// <summary>Stands over what is dangerous until the crowd has passed it.</summary>
    public sealed class DangerSign : Engine.Component
    {
        private const float Passed = 1.5f, Beside = 7, Seconds = 0.15f;

        protected override void OnUpdate()
        {
            var level = RunLevel.Instance;
            if (level == null || level.MainPlayer == null) return;
            var place = level.MainPlayer.HuaGui.Transform.ToLocal(Transform.Position);
            // Measured from the anchor, with Z ahead and X aside. At Z 1.4 the sign goes though it
            // is still a little ahead; at X 8 it stays, however far behind.
            if (place.Z > Passed || MathF.Abs(place.X) > Beside) return;
            Transform.ScaleTo(0, Seconds);
            // Without this the shrinking would be started again in every update.
            Enabled = false;
        }
    }

    /// <summary>Whoever of us touches it falls.</summary>
    public sealed class DamageActor : CrowdTouch
    {
        protected override void OnTouch(CrowdMember member)
        {
            if (member is ActorBase { ActorType: ActorType.PlayerActor } actor) actor.Dead();
        }
    }
}

namespace BriskCrowdAges.Script.GameCore.Collision.Runner.xianjing
{
    /// <summary>A trap for enemies.</summary>
    public abstract class xianjingbase : CrowdTouch
    {
        public virtual void xianjingChufa() { }

        public virtual void xianjingBack() { }
    }

    /// <summary>Spikes that come out of the ground.</summary>
    public sealed class dicixianjing : xianjingbase
    {
        private const float Hidden = -1, Seconds = 0.2f;

        public override void xianjingChufa() => Transform.LocalMoveYTo(0, Seconds);

        public override void xianjingBack() => Transform.LocalMoveYTo(Hidden, Seconds);

        protected override void OnTouch(CrowdMember member)
        {
            if (member is ActorBase { ActorType: ActorType.EnemyActor } enemy) enemy.Dead();
        }
    }

    /// <summary>A bridge that falls open.</summary>
    public sealed class duanqiaoxianjing : xianjingbase
    {
        private const float Seconds = 0.3f, FallTime = 1, FallDepth = -12;

        /// <summary>Its front plank.</summary>
        public SceneObject qian = null!;

        /// <summary>Its rear one.</summary>
        public SceneObject hou = null!;

        /// <summary>It is open.</summary>
        [field: NotStored] public bool buseful { get; private set; }

        public override void xianjingChufa() => Swing(90);

        public override void xianjingBack() => Swing(0);

        protected override void OnTouch(CrowdMember member)
        {
            // Dead clears bLive, so a second touch by the same enemy does not start the fall
            // again.
            if (!buseful || member is not ActorBase { ActorType: ActorType.EnemyActor, bLive: true } enemy) return;
            enemy.Dead();
            if (enemy.GetBelow<BlobShadow>() is var shadow && shadow != null) shadow.Enabled = false;
            // Has to come after Dead, which kills the tweens of this transform. The fall takes one
            // second and so ends before the body is destroyed after three.
            enemy.Transform.MoveYTo(FallDepth, FallTime).Ease(Ease.QuadIn);
        }

        private void Swing(float angle)
        {
            // Counts as open from the start of the swing, not from its end 0.3 seconds later. The
            // planks turn opposite ways, to 90 and -90 degrees.
            buseful = angle != 0;
            qian.Transform.LocalTurnTo(new Vector3(angle, 0, 0), Seconds);
            hou.Transform.LocalTurnTo(new Vector3(-angle, 0, 0), Seconds);
        }
    }
}

namespace BriskCrowdAges.Script.GameCore.Level
{
    /// <summary>Scatters things at both sides of the track, now and then.</summary>
    public sealed class Spawnfz : Engine.Component
    {
        private const float Aside = 20, Heights = 10;

        public SceneObject fz = null!;
        public float percent = 0.3f;

        protected override void OnCreate()
        {
            // With percent 0.3 something stands on the right in 30 of 100 cases, and on both sides
            // in 9.
            foreach (var side in new[] { 1, -1 })
            {
                // Without the first there is no second.
                if (!World.Dice.Chance(percent)) return;
                // A die of 0.9 puts it 4 units above this object, one of 0.5 level with it.
                var place = Transform.Position + Vector3.UnitY * ((World.Dice.Value - 0.5f) * Heights) + Transform.Right * (side * Aside);
                World.Instantiate(fz, place, Quaternion.Identity, Transform).SetActive(true);
            }
        }
    }
}
