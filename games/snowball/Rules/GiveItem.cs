using System.Collections;

namespace ZizuVere;

/// <summary>A way that somebody builds with snow, from its near end on. What is built stays. It holds all others back.</summary>
public abstract class GiveItem : Component, ITriggerHooks
{
    private const float SnowForLength = 1.5f;

    /// <summary>So little snow is none, and who leaves a way that needs more is put back so far.</summary>
    private const float Rest = 0.1f, PutBack = 0.5f, PutOn = 0.2f;

    public PlayerColor itemColor;

    /// <summary>Where it begins: his place, and where a computer racer goes to.</summary>
    public Transform enemyToPoint = null!;

    private float currentRemainNum;

    public float thisItemLenth { get; private set; }

    /// <summary>Snow for all of it.</summary>
    public float needNum { get; private set; }

    /// <summary>The player came last.</summary>
    protected PlayerControl? player { get; private set; }

    /// <summary>Whose way it is, if it isn't the player's.</summary>
    [field: NotStored] public EnemyControl? enemy { get; private set; }

    public bool isPlayerGive { get; private set; }

    /// <summary>Snow that it still needs.</summary>
    public float CurrentRemainNum
    {
        get => currentRemainNum;
        set
        {
            var wasOpen = !IsDone;
            currentRemainNum = Math.Max(0, value);
            OpenSceneObject();
            // Over the last gap.
            if (isPlayerGive && wasOpen && IsDone && GameManagerZizuVere.Instance!.player is { IsInJiGuan: false } me && me.item == this)
                me.Transform.Position += new Vector3(0, 0, PutOn);
        }
    }

    public float BuiltLength => needNum > 0 ? thisItemLenth * (1 - currentRemainNum / needNum) : 0;

    public bool IsDone => currentRemainNum < Rest;

    /// <summary>What whoever goes on it does.</summary>
    protected abstract PlayerState Going { get; }

    /// <summary>With less to build one just runs over it.</summary>
    protected virtual float Threshold => Rest;

    /// <summary>From what measures it.</summary>
    public void GetThisItemLenth(float lenth) => thisItemLenth = lenth;

    public void GetEnemy() => StartRoutine(FindEnemy());

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag == AllTarget.player)
        {
            player = other.GetAbove<PlayerControl>()!;
            player.item = this;
            if (isPlayerGive) IsPlayerEnter();
            else IsPlayerStopEnter();
        }
        else if (other.Object.Tag == AllTarget.enemy && other.GetAbove<EnemyControl>() is { isInJiGuan: false } racer)
        {
            if (racer == enemy) Admit(racer);
            else IsEnemyStopEnter(racer);
        }
    }

    // Whoever came with too little may have enough by now.
    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (enemy is { IsDestroyed: false, isInJiGuan: false } && !IsDone && other.Object == enemy.Object) Admit(enemy);
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (other.Object.Tag != AllTarget.player || player == null) return;
        if (isPlayerGive) IsPlayerExit();
        else IsPlayerStopExit();
    }

    protected virtual void IsPlayerEnter()
    {
        player!.IsExit = false;
        player.isOnGround = false;
        if (currentRemainNum >= Threshold && player is { IsInJiGuan: false, state: PlayerState.idle or PlayerState.run }) player.state = Going;
    }

    protected virtual void IsPlayerExit()
    {
        if (player is { IsInJiGuan: false, state: not PlayerState.zhongDian })
        {
            player.isOnGround = true;
            if (!IsDone) player.Transform.Position -= new Vector3(0, 0, PutBack);
        }

        player!.IsExit = true;
    }

    /// <summary>She can't get on here.</summary>
    protected virtual void IsPlayerStopEnter()
    {
        if (player is { IsInJiGuan: false, state: PlayerState.idle or PlayerState.run })
        {
            player.state = PlayerState.stop;
            player.isStop = true;
        }
    }

    protected virtual void IsPlayerStopExit()
    {
        player!.isStop = false;
        if (player.state == PlayerState.stop) player.state = PlayerState.run;
    }

    protected virtual void IsEnemyStopEnter(EnemyControl entrant)
    {
        if (entrant.state == EnemyState.run) entrant.state = EnemyState.stop;
    }

    protected virtual void IsEnemyEnter()
    {
        if (enemy!.state == EnemyState.run) enemy.state = (EnemyState)Going;
    }

    /// <summary>Shows what is built.</summary>
    protected abstract void OpenSceneObject();

    protected void ShowWork(Vector3 place)
    {
        World.Effects.Play("snow", place + new Vector3(0, 0.5f, 0), 0.4f, GameManager.Instance!.FxArea);
        World.Sounds.Play("snow crunch", 0.7f);
    }

    protected override void OnStart()
    {
        needNum = SnowForLength * thisItemLenth;
        isPlayerGive = GameManagerZizuVere.Instance!.playerColor == itemColor;
        if (!isPlayerGive) GetEnemy();
        currentRemainNum = needNum;
    }

    private void Admit(EnemyControl racer)
    {
        if (racer.CollectNum < racer.thisTimeCollectNum) return;
        racer.item = this;
        IsEnemyEnter();
    }

    private IEnumerator FindEnemy()
    {
        var race = GameManagerZizuVere.Instance!;
        if (race.enemyCon.Count == 0) yield return Wait.FixedStep;
        foreach (var racer in race.enemyCon)
        {
            if (racer.color != itemColor) continue;
            enemy = racer;
            racer.SetToGivePoint(enemyToPoint.Position);
        }
    }
}

/// <summary>Stairs. Their steps are its children.</summary>
public sealed class LouTi : GiveItem
{
    private const float RiseTime = 0.18f;

    private int shown;

    public List<SceneObject> louTis { get; } = [];

    public float everyLouTiSizeZ => thisItemLenth / louTis.Count;

    protected override PlayerState Going => PlayerState.louti;

    protected override void OnStart()
    {
        foreach (var step in Transform) louTis.Add(step.Object);
        foreach (var step in louTis) step.SetActive(false);
        base.OnStart();
    }

    /// <summary>A step is there as soon as one has begun it, and the last one ends the stairs.</summary>
    protected override void OpenSceneObject()
    {
        for (; shown < louTis.Count && BuiltLength / everyLouTiSizeZ > shown; shown++)
        {
            var step = louTis[shown];
            step.SetActive(true);
            var size = step.Transform.LocalScale;
            step.Transform.LocalScale = size with { Y = 0.1f };
            step.Transform.ScaleTo(size, RiseTime).Ease(Ease.BackOut);
            ShowWork(step.Transform.Position);
        }

        if (shown == louTis.Count && CurrentRemainNum > 0) CurrentRemainNum = 0;
    }
}

/// <summary>A way in one piece, which grows as it is built.</summary>
public abstract class CoveredItem : GiveItem
{
    /// <summary>So long without a sound.</summary>
    private const float Crunch = 0.9f;

    /// <summary>One long, from where the way begins.</summary>
    public Transform coverPlane = null!;

    private float heard;

    /// <summary>When no more is left it is done.</summary>
    protected virtual float SnapsAt => 0;

    protected override void OnStart()
    {
        base.OnStart();
        coverPlane.Object.SetActive(false);
    }

    protected override void OpenSceneObject()
    {
        if (CurrentRemainNum > 0 && CurrentRemainNum < SnapsAt)
        {
            CurrentRemainNum = 0;
            return;
        }

        // Seen from above it is as long as what is built; on a slope that is less than the whole.
        var parent = coverPlane.Parent!;
        var along = Vector3.TransformNormal(Vector3.Transform(Vector3.UnitZ, coverPlane.LocalRotation), parent.Matrix).Z;
        coverPlane.LocalScale = coverPlane.LocalScale with { Z = BuiltLength / along };
        coverPlane.Object.SetActive(BuiltLength > 0);
        if (BuiltLength < heard + Crunch) return;
        heard = BuiltLength;
        ShowWork(coverPlane.ToWorld(Vector3.UnitZ));
    }
}

/// <summary>Up a slope, which one slides down without snow.</summary>
public sealed class ShangPoGiveItem : CoveredItem
{
    protected override PlayerState Going => PlayerState.shangPo;

    protected override float Threshold => 0.05f;
}

/// <summary>A narrow pole.</summary>
public sealed class GangGanGiveItem : CoveredItem
{
    protected override PlayerState Going => PlayerState.gangGan;

    protected override float SnapsAt => 0.2f;
}

/// <summary>Ice over water.</summary>
public sealed class WaterGiveItem : CoveredItem
{
    protected override PlayerState Going => PlayerState.huadao;
}

/// <summary>A crust over lava, on which one stands on the ball.</summary>
public sealed class YanJiang : CoveredItem
{
    protected override PlayerState Going => PlayerState.yanJiang;

    protected override float SnapsAt => 0.2f;
}

/// <summary>A place before a way that tells it who comes and goes, and how long it is.</summary>
public sealed class TriggerEventSnowBall : Component, ITriggerHooks
{
    public SceneObject? target;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (target != null) target.Get<ITriggerHooks>()?.OnTriggerEnter(other);
    }

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (target != null) target.Get<ITriggerHooks>()?.OnTriggerStay(other);
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (target != null) target.Get<ITriggerHooks>()?.OnTriggerExit(other);
    }

    protected override void OnEnable()
    {
        if (target != null && target.TryGet<GiveItem>(out var way)) way.GetThisItemLenth(Get<MeshRenderer>()!.Bounds.Size.Z);
    }
}

public static class GameColors
{
    public static int Hex(PlayerColor color) =>
        color switch { PlayerColor.blue => 0x2F86F0, PlayerColor.purple => 0x7A58D1, PlayerColor.red => 0xE8473F, _ => 0x2CC295 };

    public static Color Of(PlayerColor color) => Color.Rgb(Hex(color));
}
