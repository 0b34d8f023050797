/*
 * Gives behaviour to what stands on the track and in the last fight: gates, enemy points, traps,
 * walls, pushed blocks and towers. Most pieces react when a member touches them or the crowd
 * reaches them, and change the crowd, themselves or the level. RunLevel holds the shared state,
 * above all GameMode: age gates work in Runner mode, while splitters and tower waves wait for
 * Crowd mode, which ChangeGameMode switches on after the crowd has become a fort. BombLevel hands
 * its towers to the level, and each EnemyHome takes itself off that list when it is destroyed.
 */
using System.Collections;
using Brisk;
using zezoraridadadude.actor;
using zezoraridadadude.data;
using zezoraridadadude.look;
using zezoraridadadude.Manager;
using zezoraridadadude.other;
using zezoraridadadude.player;
using zezoraridadadude.Script.GameCore.Level;

namespace zezoraridadadude.collision
{
    /// <summary>
    /// The order carries meaning: CollisionDoor takes even values as plus and odd ones as minus,
    /// and half the value as the unit. New kinds must come in pairs, Add first. Level files use the
    /// names.
    /// </summary>
    public enum DoorType
    {
        AddPeople,
        SubPeople,
        AddDay,
        SubDay,
        AddWeek,
        SubWeek,
        AddMonth,
        SubMonth,
        AddYear,
        SubYear,
    }

    /// <summary>A gate with a number. Of two on one piece of track only the first one taken works.</summary>
    public sealed class CollisionDoor : AgeGate<Player, DoorType>
    {
        /// <summary>In letters; longer ones are written smaller.</summary>
        private const float LongestSign = 4.9f;

        public bool CanUse { get => IsOpen; set => IsOpen = value; }

        public CollisionDoor? Friend { get => (CollisionDoor?)Beside; set => Beside = value; }

        /// <summary>The kinds take turns.</summary>
        protected override GateSum Sum => new((int)DoorType % 2 == 0 ? '+' : '-', DeltaNum);

        /// <summary>
        /// Integer division gives both of a pair the same unit: AddWeek is 4 and SubWeek is 5, and
        /// both yield 2.
        /// </summary>
        protected override int Unit => (int)DoorType / 2;

        protected override string PeopleWord => "个";

        protected override bool Lets(Player crowd) => RunLevel.Instance!.GameMode == GameMode.Runner;

        protected override void OnTake(Player crowd)
        {
            base.OnTake(crowd);
            World.Effects.Play(IsGood ? "stars" : "dust", Transform.Position + new Vector3(0, 4, 0), 2);
        }

        protected override void OnStart()
        {
            base.OnStart();
            // Who is counted stands on the gate; only Chinese needs its word.
            text.Text = $"{Sum}{(CountsPeople && UnitWord.StartsWith(' ') ? "" : UnitWord)}";
            // A sign of 7 letters is scaled by 4.9 / 7 = 0.7, while one of 4 letters keeps its
            // size.
            text.Transform.LocalScale *= MathF.Min(1, LongestSign / text.Text.Length);
        }
    }

    /// <summary>Enemies that come one after the other; the crowd stands still until all are gone.</summary>
    public sealed class CrowdPoint : Landmark<Player>
    {
        private const float SpawnRest = 0.1f;

        public int EnemyNum;

        public List<ActorBase> Enemies { get; } = [];

        public void RemoveActor(ActorBase actor)
        {
            // Remove is tested first, so an actor that is not on the list cannot set the crowd
            // moving.
            if (Enemies.Remove(actor) && Enemies.Count == 0) RunLevel.Instance!.MainPlayer!.bCanMove = true;
        }

        protected override void OnReach(Player crowd)
        {
            // Until now the enemies aimed at the point itself; from here on they go for the crowd.
            foreach (var enemy in Enemies)
                if (!enemy.IsDestroyed) enemy.movementComponent.target = crowd.Transform;
            crowd.bCanMove = false;
            crowd.bHorizontal = false;
        }

        protected override void OnStay(Player crowd)
        {
            // TrueForAll is true for an empty list as well, so a point without enemies lets the
            // crowd go at once. Destroyed enemies count as gone even if RemoveActor was not called
            // for them.
            crowd.bCanMove = crowd.bHorizontal = Enemies.TrueForAll(static enemy => enemy.IsDestroyed);
            if (crowd.bCanMove) Enemies.Clear();
        }

        protected override void OnStart()
        {
            base.OnStart();
            StartRoutine(SpawnEnemy());
        }

        private IEnumerator SpawnEnemy()
        {
            for (var i = 0; i < EnemyNum; i++)
            {
                // The first enemy comes at once and the others 0.1 s apart, so 5 enemies take 0.4
                // s.
                if (i > 0) yield return Wait.Seconds(SpawnRest);
                // Read anew for each enemy, so each gets the stage the crowd has at that moment.
                var crowd = RunLevel.Instance!.MainPlayer!;
                var enemy = World.Instantiate(crowd.PlayerPrefab, Transform).Get<ActorBase>()!;
                enemy.BecomeEnemy(crowd.Stage);
                enemy.movementComponent.target = Transform;
                enemy.Transform.Position = Transform.Position + new Vector3(World.Dice.Range(-1f, 1), 0, World.Dice.Range(-1f, 1));
                Enemies.Add(enemy);
            }
        }
    }

    /// <summary>Whoever of us touches it is gone.</summary>
    public sealed class DamageActor : CrowdTouch
    {
        protected override void OnTouch(CrowdMember member)
        {
            if (member is ActorBase { ActorType: ActorType.PlayerActor } actor) actor.Vanish();
        }
    }

    /// <summary>A wall that swallows some members, and falls then.</summary>
    public sealed class DestroyActor : CrowdTouch
    {
        public SceneObject root = null!;
        public TextRenderer text = null!;
        public int Num;

        protected override void OnTouch(CrowdMember member)
        {
            // Once Num has reached zero, others that touch in the same frame pass without being
            // swallowed. Enemies do not count.
            if (Num <= 0 || member is not ActorBase { ActorType: ActorType.PlayerActor, bLive: true } actor) return;
            actor.Vanish();
            if (--Num <= 0) root.SetActive(false);
            Tell();
        }

        protected override void OnStart() => Tell();

        private void Tell() => text.Text = $"{Num}";
    }

    /// <summary>A block that nobody passes. It goes where more push, and is gone beyond its ends.</summary>
    public sealed class MoveActor : CrowdTouch
    {
        public SceneObject Red = null!;
        public SceneObject Blue = null!;
        public TextRenderer Text = null!;
        public Transform Forward = null!;
        public Transform Behind = null!;
        public float Speed = 1;

        /// <summary>Of the block itself; its trigger reaches to all who press from behind.</summary>
        public float Depth = 1.2f;

        /// <summary>
        /// pushing gathers the touches between two updates. shown starts at -1, which no count can
        /// equal, so the text is written in the first update.
        /// </summary>
        private int pushing, shown = -1;

        /// <summary>Ours less theirs, in the last frame.</summary>
        [field: NotStored] public int num { get; private set; }

        protected override void OnTouch(CrowdMember member)
        {
            var isOurs = member.Side == (int)ActorType.PlayerActor;
            pushing += isOurs ? 1 : -1;
            // Those behind push as well; only who stands right at it is stopped.
            var (place, z, reach) = (member.Transform.Position, Transform.Position.Z, Depth / 2 + member.Radius);
            // With the block at 10, a Depth of 1.2 and a Radius of 0.4 the reach is 1: ours are
            // held at 9 or less, theirs at 11 or more. Clamping leaves alone those who are farther
            // off.
            member.Transform.Position = place with { Z = isOurs ? MathF.Min(place.Z, z - reach) : MathF.Max(place.Z, z + reach) };
        }

        /// <summary>
        /// The balance decides only the direction, not the pace: with Speed 1, both 1 and 5 more of
        /// ours move the block 1 unit a second forward. At a balance of zero it goes back 2 units a
        /// second, but only in the last fight; before that it stands still.
        /// </summary>
        protected override void OnUpdate()
        {
            // Taken over and reset before anything else, so that each frame counts its touches
            // from zero.
            num = pushing;
            pushing = 0;
            // The text is rebuilt only when the number changes; the assignment inside the string
            // remembers it.
            if (shown != Math.Abs(num)) Text.Text = $"{shown = Math.Abs(num)}";
            Text.Object.SetActive(num != 0);
            var isFight = RunLevel.Instance!.GameMode == GameMode.Crowd;
            if (num == 0 && !isFight) return;
            // A balance of zero shows red, as the block then moves towards our side.
            Red.SetActive(num < 1);
            Blue.SetActive(num >= 1);
            // Left alone it comes back faster than it is pushed.
            Transform.Position += RunLevel.Instance.MainPlayer!.Transform.Forward * (Speed * Clock.Delta * (num == 0 ? -2 : num > 0 ? 1 : -1));
            var z = Transform.Position.Z;
            // Forward and Behind must not move along with the block, or it would never get past
            // them.
            if (z > Forward.Position.Z || z < Behind.Position.Z) Object.SetActive(false);
        }
    }

    public sealed class MoveSplit : Slides
    {
        public MoveSplit() => Speed = 0.3f;
    }

    public sealed class CustomRotate : Component
    {
        /// <summary>Degrees a second.</summary>
        public float Speed = 1;

        /// <summary>
        /// Turns about the upright axis of the world, so a tilted piece still circles level.
        /// </summary>
        protected override void OnUpdate() => Transform.Rotate(Vector3.UnitY, Speed * Clock.Delta, inWorld: true);
    }

    /// <summary>In the last fight: makes several of everybody who runs through it.</summary>
    public sealed class ToSplit : Multiplies
    {
        protected override void OnTouch(CrowdMember member)
        {
            if (RunLevel.Instance!.GameMode == GameMode.Crowd) base.OnTouch(member);
        }
    }

    public sealed class SplitGroup : Component
    {
        public List<ActorBase> HasSplitActors { get; } = [];

        public void Clear(ActorBase actor) => HasSplitActors.Remove(actor);
    }

    public sealed class Runneredgecollision : Component
    {
        public bool bIsRight;
    }

    /// <summary>Behind the fort: an enemy that gets here has won.</summary>
    public sealed class CollisionGameOver : CrowdTouch
    {
        protected override void OnTouch(CrowdMember member)
        {
            // The entry sets End when the game is lost, so enemies that arrive later do not report
            // the loss again.
            if (member is ActorBase { ActorType: ActorType.EnemyActor } && RunLevel.Instance!.levelState != LevelState.End)
                zezoraridadadudeEnter.Instance.Fail();
        }
    }

    /// <summary>A last gate. Behind the right one the crowd becomes a fort.</summary>
    public sealed class ChangeGameMode : Gate<Player>
    {
        private const float Seconds = 1;
        private static readonly Vector3 CameraPlace = new(0, 11, -12);
        private const float CameraDown = 19;

        public ChangeGameMode? friend { get => (ChangeGameMode?)Beside; set => Beside = value; }

        /// <summary>Behind it all is over.</summary>
        public bool bGameOver;

        public override bool IsGood => !bGameOver;

        protected override void OnTake(Player crowd)
        {
            // Stops the crowd in both cases, before it is blown up or moved to the fort's place.
            crowd.bCanMove = false;
            if (bGameOver)
            {
                crowd.BlowUp();
                zezoraridadadudeEnter.Instance.Fail();
            }
            else BecomeFort(crowd);
        }

        private static void BecomeFort(Player crowd)
        {
            var level = RunLevel.Instance!;
            // The members are only switched off, not destroyed, so they stay in BeLedActors.
            foreach (var member in crowd.BeLedActors) member.Object.SetActive(false);
            crowd.World.Effects.Play("stars", crowd.Transform.Position + Vector3.UnitY, 3);
            UIManager.Instance.CloseUI(UIType.UIHeadBar);
            // Chosen by the stage at this moment and hung on the crowd, so the fort travels with
            // it to BombPos.
            var fort = crowd.World.Instantiate(crowd.Stage.FortAvatar, crowd.Transform);
            crowd.FortAnimator = fort.Get<Animator>();
            crowd.World.Sounds.Play("evolve");
            crowd.Halt(level.BombPos, Seconds);
            // The crowd, its sideways shift and the camera share one duration, so all arrive
            // together.
            crowd.Transform.LocalMoveXTo(0, Seconds);
            level.mainCamera.Transform.LocalMoveTo(CameraPlace, Seconds);
            level.mainCamera.Transform.LocalTurnTo(new Vector3(CameraDown, crowd.HuaGui.Transform.Euler.Y, 0), Seconds);
            // The mode changes only after the move, so towers send no wave and splitters do
            // nothing while the fort is still on its way.
            level.StartRoutine(GameFunctions.WaitSecondToDo(() => level.GameMode = GameMode.Crowd, Seconds));
        }
    }
}

namespace zezoraridadadude.Level
{
    using zezoraridadadude.actor;

    /// <summary>The place of the last fight.</summary>
    public sealed class BombLevel : Component
    {
        /// <summary>
        /// Holds the transforms of the towers. Each removes its own when destroyed, and an empty
        /// list tells the falling tower that it was the last.
        /// </summary>
        public List<Transform> EnemyHomes = [];

        /// <summary>For the fort.</summary>
        public Transform BombStartPos = null!;

        /// <summary>
        /// BecomeFort sends the crowd to BombPos, so this has to run before the last gate is taken.
        /// </summary>
        protected override void OnStart() => (RunLevel.Instance!.EnemyHome, RunLevel.Instance.BombPos) = (EnemyHomes, BombStartPos.Position);
    }

    /// <summary>A tower. It sends as many enemies as it still takes hits.</summary>
    public sealed class EnemyHome : CrowdTouch
    {
        private const float FirstWave = 4, WaveRest = 8;

        public int EnemyNum = 1;
        public TextRenderer text = null!;
        public SceneObject? TowerRender;

        protected override void OnTouch(CrowdMember member)
        {
            // Several members can touch in one frame; after the last hit the others are neither
            // used up nor counted, so the number never falls below zero.
            if (EnemyNum <= 0 || member is not ActorBase { ActorType: ActorType.PlayerActor, bLive: true } actor) return;
            actor.Vanish();
            text.Text = $"{--EnemyNum}";
            var tower = TowerRender != null ? TowerRender.Get<TowerLook>() : null;
            if (tower != null) tower.Lose();
            World.Sounds.Play("stone break", 0.6f);
            if (Eye.Of(World) is { } eye) eye.Shake(0.16f);
            if (EnemyNum > 0) return;
            // Topple takes the tower out of this object, so it must come before Destroy.
            if (tower != null) tower.Topple();
            Object.Destroy();
        }

        protected override void OnCreate() => Object.Layer = World.Layers.Find(LayerName.EnemyHome);

        protected override void OnStart()
        {
            text.Text = $"{EnemyNum}";
            // Waves fall due 4, 12, 20 seconds after the start and so on; SpawnEnemy skips those
            // outside the last fight.
            CallLater(SpawnEnemy, FirstWave, WaveRest);
            EventManager.AddEvent<float>("YearsChanged", ChangeRender);
            // The event tells only of later changes, so the first tower is built here.
            ChangeRender(RunLevel.Instance!.MainPlayer!.Years);
        }

        protected override void OnDestroy()
        {
            // The level itself may already be gone when this object is destroyed.
            if (RunLevel.Instance is var level && level != null) level.EnemyHome.Remove(Transform);
        }

        /// <summary>The number stands on the tower's shield.</summary>
        protected override void OnLateUpdate()
        {
            // Done late, after the floors have moved in this frame, so the number does not lag
            // behind a falling top.
            if (TowerRender != null && TowerRender.Get<TowerLook>() is { } tower) text.Transform.Position = tower.Shield;
        }

        private void ChangeRender(float years)
        {
            var look = RunLevel.Instance!.AvatarData.GetAvatar((int)years).TowerAvatar;
            // An instance is recognised by a name that begins with that of its prefab. Keeping it
            // when the age has not changed spares the tower from being rebuilt at each new year.
            if (TowerRender != null && TowerRender.Name.StartsWith(look.Name, StringComparison.Ordinal)) return;
            if (TowerRender != null) TowerRender.Destroy();
            TowerRender = World.Instantiate(look, Transform);
            // Built from the hits still left, so a tower replaced in the middle of the fight has
            // as many floors as its number says.
            if (TowerRender.Get<TowerLook>() is { } tower) tower.Build(EnemyNum);
        }

        private void SpawnEnemy()
        {
            var level = RunLevel.Instance!;
            if (level.GameMode != GameMode.Crowd || level.levelState != LevelState.Start) return;
            var stage = level.MainPlayer!.Stage;
            for (var i = 0; i < EnemyNum; i++)
            {
                // Placed under the level root, so the enemies outlive the tower that sent them.
                var enemy = World.Instantiate(level.MainPlayer.PlayerPrefab, level.LevelRoot).Get<ActorBase>()!;
                // The spacing is one body's width: a radius of 0.4 puts them 0.8 apart.
                enemy.Transform.Position = Transform.Position + Rings.At(i, 2 * stage.CapsuleRadius, first: 1);
                enemy.BecomeEnemy(stage);
            }
        }
    }
}

namespace zezoraridadadude.camera
{
    /// <summary>For levels that bring a camera of their own; the usual one flies with the crowd.</summary>
    public sealed class MyCamera : Component
    {
        public float Speed = 3;
    }
}
