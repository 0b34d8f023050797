/*
 * Runs one fish of the rope maze, the player's or another: its number, where it faces, whom it
 * eats and when it may swim. Init must come first, since it sets the role, finds the detector and
 * reads the number; only the player's fish also gets a path mover and listens for moved ropes. A
 * neighbour passes from PRDetectFish to ProgressEat, which compares numbers, then to Devour and
 * Eat, whose end adds the loser's number and resumes swimming. A moved rope raises hasToLook,
 * which FollowRopes turns into a new way once the fish is at rest.
 */
using System.Collections;
using DiviveZeri.ZoraZav.Bubble;
using Quib;

namespace DiviveZeri.ZoraZav.PullRope;

/// <summary>Those that stand still, go to and fro or look out for the player are enemies too, with higher numbers.</summary>
public enum FishType
{
    Player,
    Enemy,
    Boss,
}

/// <summary>
/// BasicFight decides who eats whom; currentDisplayFight is only the multiplied number on show, so
/// a change of scale does not alter a fight.
/// </summary>
public record struct PRFishData(int ID, int BasicFight, int currentDisplayFight);

/// <summary>A fish among the ropes. The player's swims wherever a way opens.</summary>
public sealed class PRBaseFish : ReefFish
{
    private const float ItemSeconds = 0.5f;
    private const float TurnSeconds = 0.3f;
    /// <summary>
    /// Difference in height beyond which an eater other than the player's tips up or down to bite.
    /// </summary>
    private const float Steep = 0.5f;

    /// <summary>So far to the left or right somebody must be to be looked at.</summary>
    private const float Aside = 0.4f;

    /// <summary>Where its number is, in shares of the screen.</summary>
    private static readonly Vector2 BesideFace = new(0.062f, 0.047f);

    /// <summary>How far each notices others.</summary>
    public UDictionary<int, FishSize> _detectBoxSizeDic = [];

    private PRFishData _data;
    /// <summary>
    /// Raised by a moved rope and lowered only in FollowRopes, so a change made while the fish
    /// swims or eats is kept until it rests.
    /// </summary>
    private bool hasToLook;

    [field: NotStored] public FishType FishType { get; private set; }
    [field: NotStored] public bool isAlive { get; private set; }
    [field: NotStored] public bool isProgressEat { get; private set; }
    [field: NotStored] public PRBaseFish? currentToEatFish { get; private set; }
    [field: NotStored] public PRDetectFish? _detectFish { get; private set; }
    [field: NotStored] public PRMoveFollowPath? pathMove { get; private set; }
    [field: NotStored] public BaseItem? currentItem { get; private set; }

    public int currentBasicFight => _data.BasicFight;

    public override int Strength => _data.BasicFight;

    private bool IsPlayer => FishType == FishType.Player;

    /// <summary>
    /// FollowRopes starts a search only under these conditions: the fish is the player's, neither
    /// swims, eats nor is paused, and its position belongs to a node, without which no way could
    /// begin.
    /// </summary>
    private bool IsAtRest => pathMove is { isMoving: false } && !isProgressEat && _detectFish!.Enabled
        && Manager._pathFinder!.GetPlayerNode(Transform.Position.AsVector2()) is not null;

    private PRGameMgr Manager => (PRGameMgr)Game;

    public void Init(int id, int type)
    {
        // The number comes from another enum in PRGameMgr.AddEnemy. Values above Boss have no name
        // here but are kept, and such a fish is neither player, enemy nor boss in the checks
        // below.
        FishType = (FishType)type;
        isAlive = true;
        AddLabel();
        if (currentfight != null) currentfight.targetOffset = BesideFace;
        _detectFish = GetBelow<PRDetectFish>(true);
        SetData(id);
        // Needs an entry for this very id. The size also sets the reach of the item detector
        // below.
        var (size, offset) = _detectBoxSizeDic[id];
        _detectFish!.Init(size, offset, IsPlayer);
        var messages = Root.Any<MessageCenter>()!;
        if (GetBelow<DetectItem>(true) is { } items)
        {
            items.Init(size.X, size.Y, IsPlayer);
            messages.RegisterListener(PRMessageType.DetectItem, HandleItemMsg);
            messages.RegisterListener(PRMessageType.ItemDone, ItemDone);
        }

        // The boss does not start a fight by touch: PRGameMgr.CallBoss wakes it for a duel, and
        // that leads to Devour.
        if (FishType == FishType.Boss) _detectFish.Enabled = false;
        // From here on it is the player's fish only, so pathMove stays null on others and methods
        // that serve both kinds must check it.
        if (!IsPlayer) return;
        pathMove = Get<PRMoveFollowPath>();
        messages.RegisterListener(PRMessageType.RopeChange, CheckPath);
    }

    public void SetData(int id)
    {
        // An id without a row yields zeros, so the fish gets number 0 while Dress still uses the
        // id that was asked for.
        var row = Manager.GetFishDataByID(id);
        _data = new(row.ID, row.BasicFight, row.BasicFight);
        Dress(id, Transform);
        if (_skeletonAnim != null) _skeletonAnim.Switch();
        UpdateDisplayFight();
    }

    /// <summary>Sets out as soon as the level begins.</summary>
    public void InitMove()
    {
        var path = Manager.InitMove(out var isFound);
        // True marks the first swim, after which Rest may start the tutorial. Without a way
        // nothing starts and the fish stays where it was put.
        if (isFound) pathMove!.StartPathMove(path, true);
    }

    public void PauseMove()
    {
        // Stops biting as well as swimming. The mover keeps its remaining corners, so ResumeMove
        // can go on from there.
        _detectFish!.Enabled = false;
        if (pathMove != null) pathMove.isMoving = false;
    }

    /// <summary>It leaves everybody alone from now on.</summary>
    public void Calm()
    {
        // Switches off the whole object and not just Enabled, so a later ResumeMove does not wake
        // the detector again.
        _detectFish!.Object.SetActive(false);
        if (Get<PRPatrol>() is { } patrol) patrol.Pause();
        if (Get<PRHurting>() is { } watcher) watcher.Enabled = false;
    }

    public void ResumeMove()
    {
        _detectFish!.Enabled = true;
        if (pathMove == null) return;
        // Overshot corners must go first, or the fish would turn back for them. A resting fish is
        // set moving too: its updates bring it onto its last goal and to Rest again, where a
        // waiting rope change is looked at.
        pathMove.CheckOverToTarget();
        pathMove.PauseMoving(true);
    }

    /// <summary>It will never follow a way again.</summary>
    public void CloseMove()
    {
        PauseMove();
        if (pathMove != null) pathMove.Destroy();
        pathMove = null;
    }

    public void FlipToTarget(float x, float y)
    {
        // Expects a Y turn near 0 (right) or 180 (left). Equal x keeps the present side, and y has
        // no influence.
        var turned = Transform.Euler;
        if (x < Transform.Position.X && turned.Y < 90) Transform.Euler = turned with { Y = 180 };
        else if (x > Transform.Position.X && turned.Y > 90) Transform.Euler = turned with { Y = 0 };
    }

    /// <summary>Sets out if a rope that was moved since it looked last has opened a way.</summary>
    public bool FollowRopes()
    {
        if (!hasToLook || !IsAtRest) return false;
        // Lowered before the search, so one change is looked at once even if it opens no way.
        hasToLook = false;
        if (Manager.GetCurrentPath(out _) is not { } path) return false;
        if (Manager.isInTut) Manager.CloseTutFirstStep();
        // Patrols stand still while the player's fish swims; PRMoveFollowPath.Rest sets them going
        // again.
        foreach (var patrol in Root.Any<PRLevelMgr>()!.curLevel!.Object.GetAllBelow<PRPatrol>()) patrol.Pause();
        pathMove!.StartPathMove(path, false);
        return true;
    }

    public int GetCurrentFight() => _data.BasicFight;

    public void SetFightNum(int fight) => _data.BasicFight = fight;

    public void AddFightNum(int num)
    {
        _data.BasicFight += num;
        if (num == 1 && currentfight != null) currentfight.SetNumWithOne(_data.BasicFight);
    }

    /// <summary>
    /// Strictly greater: 5 beats 4, but two fives leave each other alone.
    /// </summary>
    public bool CompareFightNum(int other) => other < _data.BasicFight;

    public void UpdateDisplayFight()
    {
        // The cast drops a fraction, so a product of 7.5 would be shown as 7.
        _data.currentDisplayFight = (int)(Manager.fightMg * _data.BasicFight);
        if (currentfight != null) currentfight.SetNum(_data.currentDisplayFight, IsPlayer);
    }

    public void ReturnIdle() => Transform.TurnTo(Vector3.Zero, 0.5f);

    public void SyncPos()
    {
        if (pathMove != null) pathMove.SyncPos();
    }

    /// <summary>Eats another one if that is weaker.</summary>
    public void ProgressEat(PRBaseFish other)
    {
        if (CompareFightNum(other.Strength)) Devour(other);
    }

    /// <summary>Eats it whatever the numbers say.</summary>
    public void Devour(PRBaseFish other)
    {
        if (IsPlayer)
        {
            other.FlipToTarget(Transform.Position.X, Transform.Position.Y);
            if (pathMove != null) pathMove.isMoving = false;
        }
        else
        {
            FlipToTarget(other.Transform.Position.X, other.Transform.Position.Y);
            // Also switches off the victim's detector, so it cannot start a meal of its own while
            // it is being eaten.
            other.PauseMove();
        }

        foreach (var patrol in (PRPatrol?[])[Get<PRPatrol>(), other.Get<PRPatrol>()])
            if (patrol != null) patrol.Pause();
        currentToEatFish = other;
        other.HideFightUI();
        OpenMouth(true);
        // One meal at a time: the detector stays off until the end of Eat turns it on again.
        _detectFish!.Object.SetActive(false);
        Eat(other);
    }

    /// <summary>It was eaten.</summary>
    public void Die()
    {
        DestroyFightUI();
        isAlive = false;
        // PRGameMgr.CheckGame understands this body: a dead boss is a win, a dead player a
        // failure. Others die without a message.
        if (FishType is FishType.Player or FishType.Boss) Root.Any<MessageCenter>()!.SendMessage(GameMessageType.UnitDie, FishType);
        Object.SetActive(false);
    }

    private void Eat(PRBaseFish other)
    {
        isProgressEat = true;
        other.SetDisplayLayer(true);
        SetDisplayLayer(false);
        var up = other.Transform.Position.Y - Transform.Position.Y;
        // With the prey 0.8 higher the eater turns to 90, with it 0.8 lower to -90; at 0.3 it
        // stays level. The player's fish gets its angle from its path mover instead.
        if (!IsPlayer && MathF.Abs(up) > Steep) Transform.TurnTo(Transform.Euler with { Z = up > 0 ? 90 : -90 }, TurnSeconds);
        Swallow(other, Bite, () =>
        {
            other.Die();
            // Must be cleared before ResumeMove, because a fish that still counts as eating is not
            // at rest and would not follow ropes.
            isProgressEat = false;
            // The loser's number outlives Die, which only hides the object: 5 eating 3 becomes 8.
            AddFightNum(other.Strength);
            _detectFish!.Object.SetActive(true);
            UpdateDisplayFight();
            PlayVfx("ZoraZav_Bubble_chiyu", 1.2f, Transform.Position);
            if (!Manager.isProgressFinish) ResumeMove();
        });

        void Bite()
        {
            if (!IsPlayer) return;
            Shake(HapticType.MediumImpact);
            PlaySfx("PullRope_EatFish");
        }
    }

    /// <summary>Those who only wait there keep an eye on the player's fish.</summary>
    protected override void OnUpdate()
    {
        if (FishType is not (FishType.Enemy or FishType.Boss) || !isAlive || isProgressEat || Manager.isProgressFinish
            || Manager.Hero is not { IsDestroyed: false } hero) return;
        var place = hero.Transform.Position;
        // The margin keeps it from flipping to and fro while the player passes straight above or
        // below.
        if (MathF.Abs(place.X - Transform.Position.X) > Aside) FlipToTarget(place.X, place.Y);
    }

    /// <summary>A rope was moved: is there a way now? If the fish has its mouth full, it looks when it is back at its place.</summary>
    private void CheckPath(Message msg)
    {
        hasToLook = true;
        FollowRopes();
    }

    private void HandleItemMsg(Message msg)
    {
        if (msg.Body is not ItemStartMsgPackage package) return;
        PauseMove();
        currentItem = package.item;
        Transform.MoveTo(package.Pos, ItemSeconds);
        Shake(HapticType.SoftImpact);
        // An item of type Add works when the move to it ends, and the fish then swims on. After
        // other types it stays paused until ItemDone arrives.
        if (package.type == ItemType.Add) CallLater(() =>
        {
            _data.BasicFight = package.ApplyTo(_data.BasicFight);
            UpdateDisplayFight();
            ResumeMove();
        }, ItemSeconds);
    }

    private void ItemDone(Message msg)
    {
        StartRoutine(End());

        IEnumerator End()
        {
            yield return ItemSeconds;
            if (currentItem != null) currentItem.EndItem();
            currentItem = null;
            ResumeMove();
        }
    }
}

public sealed class PRDetectFish : FishDetector<PRBaseFish>
{
    /// <summary>
    /// Two fish may notice each other; the strict comparison in ProgressEat lets at most one of
    /// them eat.
    /// </summary>
    protected override void Notice(PRBaseFish fish) => GetAbove<PRBaseFish>()!.ProgressEat(fish);
}
