using Brisk;
using BriskCrowdAges.Script.Camera;
using BriskCrowdAges.Script.Data;
using BriskCrowdAges.Script.GameCore.Actor;
using BriskCrowdAges.Script.GameCore.Level;
using BriskCrowdAges.Script.Manager.SoundManager;
using BriskCrowdAges.Script.Manager.UIManager;
using BriskCrowdAges.Script.Other;
using Leader = BriskCrowdAges.Script.Player.Player;
using Events = BriskCrowdAges.Script.Manager.EventManager.EventManager;

namespace BriskCrowdAges.Script.GameCore.Collision.Runner
{
    /// <summary>The end of the track: the crowd lines up and attacks.</summary>
    public sealed class EndTrigger : Finish<Leader>
    {
        private const int LastPlace = -6;

        /// <summary>The middle of the first row. The others stand before it.</summary>
        public Transform endPosition { get => Line; set => Line = value; }

        /// <summary>From one to the next.</summary>
        public float jianju = 1;

        /// <summary>Rows of twelve, each filled from the middle: 0, -1, 1, -2, 2 and so on to -6.</summary>
        public static (int Row, int Aside) PlaceOf(int number)
        {
            var (row, place) = Math.DivRem(number, -2 * LastPlace);
            return (row, place % 2 == 0 ? place / 2 : -(place + 1) / 2);
        }

        protected override void OnFinish(Leader crowd)
        {
            UIManager.Instance.CloseUI(UIType.UIHeadBar);
            RunLevel.Instance!.Fight = FightState.On;
            for (var i = 0; i < crowd.BeLedActors.Count; i++)
            {
                var member = crowd.BeLedActors[i];
                var (row, aside) = PlaceOf(i);
                member.IsLed = true;
                member.Transform.MoveTo(endPosition.Position + (endPosition.Right * aside + endPosition.Forward * row) * jianju, Seconds);
                member.StartRoutine(GameFunctions.WaitSecondToDo(() => member.ChangeState(AttackState.Attack), Seconds));
            }
        }
    }

    /// <summary>Tells a group of enemies what to do, before and after the crowd comes.</summary>
    public sealed class ChangeEnemyState : Landmark<Leader>
    {
        private const float StartDelay = 0.1f;

        public AttackState StartState;
        public Clip? StartClip;
        public AttackState TargetState;
        public Clip? TargetClip;
        public List<ActorBase> Enemies = [];

        /// <summary>The level is won when they are gone.</summary>
        public bool bEnd;

        /// <summary>What they guard. It bursts open as soon as the last one has fallen.</summary>
        public Fort? Fort;

        protected override void OnReach(Leader crowd) => Command(TargetState, TargetClip);

        protected override void OnStart() => StartRoutine(GameFunctions.WaitSecondToDo(() => Command(StartState, StartClip), StartDelay));

        protected override void OnFixedUpdate()
        {
            if (!bEnd || RunLevel.Instance is not { IsRunning: true }) return;
            Enemies.RemoveAll(static enemy => enemy.IsDestroyed);
            if (Fort != null && Enemies.TrueForAll(static enemy => !enemy.bLive)) Fort.Burst();
            if (Enemies.Count > 0) return;
            bEnd = false;
            BriskCrowdAgesEnter.Instance.Success();
        }

        private void Command(AttackState state, Clip? clip)
        {
            foreach (var enemy in Enemies)
            {
                if (enemy.IsDestroyed || !enemy.bLive) continue;
                enemy.ChangeState(state);
                enemy.animationComponent.PlayAnimation(clip);
            }
        }
    }

    /// <summary>Stands behind the last enemies. Its towers fall, its gates fly open, and all who are left jump for joy.</summary>
    public sealed class Fort : Engine.Component
    {
        private const float TurnTime = 0.3f;

        /// <summary>The first row is that long.</summary>
        private const int MostFine = 12;

        private const int Rockets = 6;

        /// <summary>Seconds after the last enemy: when it bursts, and when they turn round.</summary>
        private const float Wait = 0.25f, JoyAt = 0.9f;

        private bool isOpen;

        public void Burst()
        {
            if (isOpen) return;
            isOpen = true;
            GameEntry.Of(World)?.IsWon = true;
            // What is still in the air could take the last of the crowd after their victory.
            foreach (var bullet in World.FindAll<Bullet.BulletBase>()) bullet.Object.Destroy();
            CallLater(Open, Wait);
            CallLater(Cheer, JoyAt);
        }

        private void Open()
        {
            RunLevel.Instance!.mainCamera.Get<MyCamera>()!.Shake(0.35f);
            World.Sounds.Play("collapse");
            foreach (var x in new[] { -2.5f, 0, 2.5f }) World.Effects.Play("explosion", Transform.ToWorld(new(x, 1.5f, 0.6f)));
            World.Effects.Play("confetti", Transform.ToWorld(new(0, 2, 1)));
            foreach (var (side, way) in new[] { ("left", -1), ("right", 1) })
            {
                Part($"{side} gate")?.LocalTurnTo(new Vector3(0, way * 125, 0), 0.45f).Ease(Ease.BackOut);
                Part($"{side} tower")?.LocalTurnTo(new Vector3(-12, 0, way * -78), 0.9f).Ease(Ease.BounceOut).Delay(0.12f);
            }

            if (Part("roof") is not { } roof) return;
            roof.JumpTo(Transform.ToWorld(new(1.5f, 0.3f, -6)), 7, 1.1f).Ease(Ease.Linear);
            roof.SpinTo(new(-360, 0, 12), 1.1f);
        }

        private void Cheer()
        {
            var level = RunLevel.Instance;
            if (level == null || level.levelState != LevelState.Start) return;
            level.Fight = FightState.Won;
            World.Sounds.Play("cheer small");
            for (var i = 0; i < Rockets; i++)
            {
                var place = Transform.ToWorld(new(i % 2 == 0 ? -4.5f + i : 5 - i, 10 + i % 3 * 2, 2));
                CallLater(() => World.Effects.Play("fireworks", place), 0.2f + i * 0.55f);
            }

            var seen = 0;
            foreach (var member in level.MainPlayer!.BeLedActors)
            {
                member.CanFire = false;
                member.AvatarActor!.Transform.LocalTurnTo(Vector3.Zero, TurnTime);
                member.render.LocalTurnTo(new Vector3(0, 180 + World.Dice.Range(-24f, 24f), 0), TurnTime);
                // Those in front throw up their arms, the others hop behind them.
                if (seen++ >= MostFine || !member.Unfold(World.Dice.Pick(level.AnimationData.JoyClips)))
                    member.animationComponent.PlayAnimation(level.AnimationData.CheerClip);
                // Nobody needs it any more, and it would hide a neighbour's face.
                foreach (var tool in new[] { "right tool", "left tool" })
                    if (member.Transform.FindDeep(tool) is var held && held != null) held.Object.SetActive(false);
                member.Object.Feel(Mood.Grin);
            }
        }

        private Transform? Part(string name) => Transform.FindDeep(name);
    }

    /// <summary>Enemies that come here go on patrol from side to side.</summary>
    public sealed class EndEnemyMove : CrowdTouch
    {
        /// <summary>Seconds for a unit, times the way again: far ways take much longer.</summary>
        private const float Slowness = 1 / 20f;

        public Transform MidPos = null!;
        public Transform LeftPos = null!;
        public Transform RightPos = null!;

        /// <summary>Seconds from one end to the other.</summary>
        public float liangbianshijian = 2;

        private readonly HashSet<ActorBase> known = [];

        public void RandomMove(ActorBase actor, bool right, float time)
        {
            if (actor.IsDestroyed || !actor.bLive) return;
            actor.bUseMovement = false;
            actor.Transform.Rotation = Rotation.Towards(right ? MidPos.Right : -MidPos.Right);
            actor.Transform.MoveTo((right ? RightPos : LeftPos).Position, time).Ease(Ease.Linear).OnDone(() => RandomMove(actor, !right, liangbianshijian));
        }

        protected override void OnTouch(CrowdMember member)
        {
            if (member is not ActorBase { ActorType: ActorType.EnemyActor, bLive: true } actor || !known.Add(actor)) return;
            actor.bUseMovement = false;
            actor.IsLed = true;
            Go(Transform, () => Go(MidPos, () => RandomMove(actor, World.Dice.Value > 0.5f, liangbianshijian * 0.5f)));

            void Go(Transform to, Action then)
            {
                if (actor.IsDestroyed || !actor.bLive) return;
                actor.Transform.MoveTo(to.Position, Vector3.DistanceSquared(actor.Transform.Position, to.Position) * Slowness).Ease(Ease.Linear).OnDone(then);
            }
        }

        protected override void OnStart() => Get<Collider>()!.IsTrigger = true;
    }
}

namespace BriskCrowdAges.Script.GameCore.Level
{
    /// <summary>A tower that swallows members until it has had enough.</summary>
    public sealed class EnemyHome : CrowdTouch
    {
        public int EnemyNum = 1;
        public TextRenderer text = null!;
        public SceneObject? TowerRender;

        protected override void OnTouch(CrowdMember member)
        {
            if (EnemyNum <= 0 || member is not ActorBase { ActorType: ActorType.PlayerActor, bLive: true } actor) return;
            EnemyNum--;
            text.Text = $"{EnemyNum}";
            actor.IsTangible = false;
            actor.Object.Destroy();
            RunLevel.Instance!.MainPlayer!.RemoveActor(actor);
            if (EnemyNum == 0) Object.Destroy();
        }

        protected override void OnCreate() => Object.Layer = World.Layers.Find(Static.LayerName.EnemyHome);

        protected override void OnStart() => text.Text = $"{EnemyNum}";
    }
}

namespace BriskCrowdAges.Script.GameCore.Bullet
{
    /// <summary>A thing that bullets of the crowd can hit.</summary>
    public interface IBulletTarget
    {
        void OnBullet();
    }

    /// <summary>Flies straight on, and hits the first of the other side.</summary>
    public sealed class BulletBase : Engine.Component
    {
        private const float Size = 0.2f, BlastRadius = 2, BlastSeen = 0.5f;

        /// <summary>So many shots of a whole crowd are heard while one of them makes a single one.</summary>
        private const float Heard = 1.5f;

        /// <summary>Units a second.</summary>
        public float speed = 20;

        /// <summary>Goes on after a hit.</summary>
        public bool Chuantou;

        public Sound? SpawnAudio;
        public Sound? DestroyAudio;

        /// <summary>It bursts, and hits who stands near.</summary>
        public SceneObject? BaoZha;

        private readonly HashSet<ActorBase> hurt = [];
        private readonly List<CrowdMember> near = [];

        [field: NotStored] public ActorBase Owner { get; set; } = null!;
        [field: NotStored] public ActorType ActorType { get; private set; }
        [field: NotStored] public bool bCanDamage { get; private set; } = true;

        protected override void OnStart()
        {
            ActorType = Owner.ActorType;
            var crowd = RunLevel.Instance!.MainPlayer;
            if (SpawnAudio == null || crowd == null) return;
            SoundManager.Instance.PlaySound(SpawnAudio, Owner.AvatarActor!.Animator.StateLength / (crowd.AttackSpeed * Heard));
        }

        protected override void OnUpdate()
        {
            if (!bCanDamage) return;
            var from = Transform.Position;
            var to = from + Transform.Forward * (speed * Clock.Delta);
            Transform.Position = to;
            switch (World.System<Crowds>().Hit(from, to, Size, (int)ActorType))
            {
                case ActorBase { bLive: true } actor:
                    Hit(actor);
                    break;
                case IBulletTarget thing:
                    thing.OnBullet();
                    Burst();
                    End();
                    break;
            }
        }

        private void Hit(ActorBase actor)
        {
            if (!hurt.Add(actor)) return;
            Events.DispatchEvent("SpawnDamageText", actor.Transform);
            actor.TakeHit();
            Burst();
            if (!Chuantou) End();
        }

        private void Burst()
        {
            if (DestroyAudio != null) SoundManager.Instance.PlaySound(DestroyAudio, DestroyAudio.Seconds / 3);
            if (BaoZha == null) return;
            World.Instantiate(BaoZha, Transform.Position - Vector3.UnitY, Transform.Rotation).Destroy(BlastSeen);
            World.System<Crowds>().Collect(Transform.Position, BlastRadius, near);
            foreach (var member in near)
                if (member is ActorBase actor && actor.ActorType != ActorType) actor.TakeHit();
        }

        private void End()
        {
            bCanDamage = false;
            Object.SetActive(false);
        }
    }
}
