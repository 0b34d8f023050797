/*
 * Runs a single figure of either side: its looks, its animation, its target and its end. OnCreate
 * gathers the three parts, so Dress, which puts on a radius and a model, has to come after it. The
 * movement part then looks for a target in its updates and hands it to the actor as Target and
 * Pull. Vanish ends a figure and, if it is one of ours, tells the crowd. RunLevel's levelState,
 * GameMode and IsWon decide which animation, target and limits hold at the moment.
 */
using Brisk;
using zezoraridadadude.collision;
using zezoraridadadude.component;
using zezoraridadadude.data;
using zezoraridadadude.look;
using zezoraridadadude.Script.GameCore.Level;

namespace zezoraridadadude.actor
{
    public enum ActorType
    {
        PlayerActor,
        EnemyActor,
    }

    /// <summary>One of ours or one of theirs. Where they meet, both are gone.</summary>
    public sealed class ActorBase : Actor<ActorBase, ActorType>
    {
        /// <summary>
        /// Edge limits local X in the last fight; FlingSpeed is the second component of the speed
        /// at launch.
        /// </summary>
        private const float Edge = 6, FlingSpeed = 20;

        /// <summary>
        /// These three are null until OnCreate has filled them.
        /// </summary>
        public AnimationComponent animationComponent = null!;
        public MovementComponent movementComponent = null!;
        public AvatarComponent avatarComponent = null!;

        /// <summary>Each gate multiplies it once.</summary>
        public List<ToSplit> HasSplitDoors => [.. Multiplied.OfType<ToSplit>()];

        /// <summary>Gives it the look and size of an age.</summary>
        public void Dress(AvatarStruct stage)
        {
            // The railing keeps a figure this far from its edge, so the radius has to change
            // together with the look.
            Radius = stage.CapsuleRadius;
            // The new model has to be in place before SetEnemyMesh, which works on the first child
            // of render.
            avatarComponent.ChangeAvatar(stage.ActorAvatar);
            if (ActorType == ActorType.EnemyActor) avatarComponent.SetEnemyMesh();
        }

        public void BecomeEnemy(AvatarStruct stage)
        {
            // Set before Dress, which reads the type to decide whether the enemy mesh is shown.
            ActorType = ActorType.EnemyActor;
            Object.Layer = World.Layers.Find(LayerName.Enemy);
            Object.SetActive(true);
            Transform.Rotation = Rotation.FromEuler(0, 180, 0);
            Dress(stage);
        }

        public void Split(int Multiple, ToSplit splitDoor) => Multiply(Multiple, splitDoor);

        public override void Fall() => Vanish();

        /// <summary>It is gone; the crowd hears of it.</summary>
        public void Vanish()
        {
            // A figure that is no longer live leaves here, without a second sound, puff of dust or
            // removal.
            if (!bLive) return;
            IsAlive = false;
            IsTangible = false;
            RunLevel.Instance!.PlaySound(RunLevel.Instance.PaoPao);
            World.Effects.Play("dust", Transform.Position + Vector3.UnitY * 0.6f, 0.8f);
            // Toss takes the model from render, so it has to come before the object is destroyed.
            Toss();
            Object.Destroy();
            if (ActorType == ActorType.PlayerActor) RunLevel.Instance.MainPlayer!.RemoveActor(this);
        }

        internal void Fling()
        {
            // The flight may be left from before, so its time goes back to zero and the arc begins
            // anew.
            Speed = new(0, FlingSpeed);
            render.Object.GetOrAdd<Flight>().Time = 0;
        }

        /// <summary>Turns to us and cheers, if its side has won.</summary>
        internal void Rejoice()
        {
            // Means that our side has won. In state End it is false, so ours return on the next
            // line and enemies cheer; in any other state it is the other way round.
            var hasWon = RunLevel.Instance!.levelState != LevelState.End;
            if (hasWon != (ActorType == ActorType.PlayerActor)) return;
            // A figure still in flight gets its turn through the flight; one on the ground is
            // turned by a tween.
            if (hasWon && render.Get<Flight>() is { Enabled: true } flight) flight.Facing = 180;
            else if (hasWon) render.LocalTurnTo(new Vector3(0, 180, 0), 0.25f);
            animationComponent.PlayAnimation("Cheer");
        }

        /// <summary>Its look flies off: ours back to us, theirs away from us.</summary>
        /// <param name="stays">It comes down near by, and is sad.</param>
        internal void Toss(bool stays = false)
        {
            // Without a model there is nothing to throw, and render[0] would have no child to
            // give.
            if (render.ChildCount == 0) return;
            var dice = World.Dice;
            // The sign sets the way along Z: ours get -2 to -7, enemies 2 to 7.
            var back = ActorType == ActorType.PlayerActor ? -1 : 1;
            if (stays)
            {
                Tossed.Throw(render[0], new(dice.Range(-4f, 4), dice.Range(8f, 12), dice.Range(-1f, 4)), new(dice.Range(-500f, 500), 0, 0), isHeavy: true);
                return;
            }

            Tossed.Throw(render[0], new(dice.Range(-7f, 7), dice.Range(8f, 13), back * dice.Range(2f, 7)),
                new(dice.Range(-500f, 500), 0, dice.Range(-300f, 300)));
        }

        protected override void OnCreate()
        {
            animationComponent = Part(animationComponent);
            movementComponent = Part(movementComponent);
            avatarComponent = Part(avatarComponent);
        }

        protected override void OnUpdate()
        {
            // In the last fight our new figures hang under LevelRoot. On the track they hang under
            // the leader, where local X is the distance from him and this limit would mean
            // something else.
            if (RunLevel.Instance!.GameMode != GameMode.Crowd) return;
            var place = Transform.LocalPosition;
            if (MathF.Abs(place.X) > Edge) Transform.LocalPosition = place with { X = Math.Clamp(place.X, -Edge, Edge) };
        }
    }
}

namespace zezoraridadadude.component
{
    using zezoraridadadude.actor;

    public abstract class ComponentBase : Brisk.ActorPart<ActorBase>;

    public sealed class AnimationComponent : ComponentBase
    {
        /// <summary>A state of the look, from any moment on: nobody keeps in step.</summary>
        public void PlayAnimation(string name)
        {
            var animator = Owner.render.Object.GetBelow<Animator>(true);
            if (animator != null) animator.Play(name, World.Dice.Value);
            // Flip books use names in lower case, and have another one for resting: "Run" becomes
            // "run", but "Idle" becomes "wave".
            foreach (var book in Owner.render.Object.GetAllBelow<FlipBook>(true))
                book.Play(name == "Idle" ? "wave" : name.ToLowerInvariant(), World.Dice.Value);
        }
    }

    public sealed class AvatarComponent : ComponentBase
    {
        [field: NotStored] public SceneObject? Avatar { get; private set; }

        public void ChangeAvatar(SceneObject inAvatar)
        {
            while (Owner.render.ChildCount > 0) Owner.render[0].Object.DestroyNow();
            // The old children are gone by now, so the new model is render[0], where SetEnemyMesh
            // and Toss look for it.
            Avatar = World.Instantiate(inAvatar, Owner.render);
            // A new model knows nothing of what the old one played, so it is started again to suit
            // the level's state.
            Owner.animationComponent.PlayAnimation(RunLevel.Instance!.levelState == LevelState.Start ? "Run" : "Idle");
        }

        public void SetEnemyMesh() => ShowEnemy(Owner.render[0]);

        /// <summary>
        /// Also used for the figures on a gate. The look needs descendants named "Player" and
        /// "Enemy", as neither result is tested for null.
        /// </summary>
        internal static void ShowEnemy(Transform look)
        {
            look.FindDeep("Player")!.Object.SetActive(false);
            look.FindDeep("Enemy")!.Object.SetActive(true);
        }
    }

    /// <summary>Finds a target whenever there is none.</summary>
    public sealed class MovementComponent : ComponentBase
    {
        /// <summary>
        /// With the default MoveSpeed, ours pull with 15000 / 240 = 62.5 and enemies with a fifth
        /// of that, 12.5.
        /// </summary>
        private const float Share = 1 / 240f, EnemyShare = 0.2f;

        /// <summary>
        /// Goes true in the first update of state Start and stays so; the change to running happens
        /// once.
        /// </summary>
        private bool isRunning;

        public Transform? target;
        public float MoveSpeed = 15000;

        protected override void OnUpdate()
        {
            var level = RunLevel.Instance!;
            if (!isRunning && level.levelState == LevelState.Start)
            {
                isRunning = true;
                // Whoever first updates after the win cheers instead of running.
                if (level.IsWon)
                {
                    Owner.Rejoice();
                    return;
                }

                Owner.animationComponent.PlayAnimation("Run");
                if (Owner.render.LocalEuler.Y != 0) Owner.render.LocalTurnTo(Vector3.Zero, 0.25f);
            }

            var isEnemy = Owner.ActorType == ActorType.EnemyActor;
            // A target is kept until it is null. Asking for ours can itself win the level, since
            // GetMovementTarget calls Win when no tower is left. Enemies get one in the last fight
            // alone.
            if (target == null) target = !isEnemy ? level.GetMovementTarget() : level.GameMode == GameMode.Crowd ? level.Behind : null;
            // Outside state Start the actor has no target, though the one found here is
            // remembered.
            Owner.Target = level.levelState == LevelState.Start ? target : null;
            Owner.Pull = MoveSpeed * Share * (isEnemy ? EnemyShare : 1);
        }
    }
}
