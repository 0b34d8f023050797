using System.Collections;
using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Free when he stands on firm ground, and nothing holds, threatens, burns or lifts him.</summary>
public sealed class Ele_Hostage : Person, IWin
{
    private const int Rest = 0, PinnedLeft = 1, PinnedRight = 2, Dead = 3, Lifted = 4, Watched = 5, Caged = 6, Cheer = 7, Dance = 8, Crushed = 9;

    private static readonly Act[] All =
    [
        new("scared", Mood.Scared), new("lie", Mood.Sad, 105), new("lie", Mood.Sad, 255), new("fall", Mood.Sad, 105), new("tremble", Mood.Scared),
        new("scared", Mood.Scared), new("sad", Mood.Sad), new("cheer", Mood.Grin), new("dance", Mood.Grin), new("fall", Mood.Sad, 255),
    ];

    /// <summary>Seconds until he dares to be glad.</summary>
    public float winWait = 0.5f;

    /// <summary>All fires of the level concern him.</summary>
    public bool autoFire = true;

    public List<Ele_Fire> fires = [];

    /// <summary>Hears when a cage or a stone comes (true) and goes.</summary>
    public Action<bool>? onCageChange;

    /// <summary>What stands over him from the start does no harm.</summary>
    private float ignoreTimer = 0.5f;

    private Ele_Stone? stone;
    private int spies;
    private bool isFirstWin;

    public bool isStone => stone != null;

    /// <summary>Why the level was lost.</summary>
    public Harm harm { get; private set; }

    public bool isSpy => spies > 0;

    public bool isFire => fires.Exists(static fire => fire != null && fire.isBurning);

    public bool isWin => isGound && !isStone && !isCage && !isSpy && !isAir && !isDie && !isFire;

    protected override IReadOnlyList<Act> Acts => All;

    public override void PlayAnim(int index) => PlayAnim(index, false);

    /// <param name="fromWin">He is glad, even if he was glad before.</param>
    public void PlayAnim(int index, bool fromWin)
    {
        if (isDie && index is not (Dead or Crushed)) return;
        if (isWin && !fromWin && index != Dead) index = lastAnim is Cheer or Dance ? lastAnim : Cheer;
        if (hat != null && index is Dead or Cheer or Dance) hat!.OnDie();
        Play(index);
    }

    public override void Die(Harm by = Harm.Blow) => Lose(Dead, by);

    public override void SetAir(bool on)
    {
        base.SetAir(on);
        PlayAnim(on ? Lifted : Rest);
        onCageChange.Tell(on);
    }

    /// <summary>A stone lies on him, or does so no more.</summary>
    public void SetStone(bool on, Ele_Stone? by)
    {
        if (stone != null) stone.hostage = null;
        stone = on ? by : null;
        if (stone != null) stone.hostage = this;
        PlayAnim(!on ? Rest : by!.Transform.Position.X > Transform.Position.X ? PinnedLeft : PinnedRight);
        onCageChange.Tell(on);
    }

    /// <summary>One more aims at him, or one less.</summary>
    public void SetSpy(bool on)
    {
        spies += on ? 1 : -1;
        if (on && !isCage && !isStone && !isAir) PlayAnim(Watched);
        // Once he is free, he waits until he dares to be glad.
        else if (!isSpy && lastAnim == Watched && !isWin) PlayAnim(Rest);
    }

    public override void SetCage(bool on)
    {
        if (isCage == on) return;
        base.SetCage(on);
        if (on && ignoreTimer <= 0) Lose(Crushed, Harm.Cage);
        else PlayAnim(on ? Caged : isSpy ? Watched : Rest);
        Shake(on ? HapticType.Warning : HapticType.SoftImpact);
        onCageChange.Tell(on);
    }

    protected override void OnStart()
    {
        var level = GetAbove<SampleQuibLevel>()!.Object;
        if (autoFire) fires = [.. level.GetAllBelow<Ele_Fire>()];
        foreach (var heavy in level.GetAllBelow<Ele_Stone>())
            if (heavy.pinsAtStart && MathF.Abs(heavy.Transform.Position.X - Transform.Position.X) < 1) SetStone(true, heavy);
        if (lastAnim < 0) PlayAnim(isSpy ? Watched : Rest);
    }

    protected override void OnUpdate()
    {
        if (ignoreTimer > 0) ignoreTimer -= Clock.Delta;
        if (isFirstWin || !isWin) return;
        isFirstWin = true;
        StartRoutine(BeGlad());
    }

    protected override void OnFixedUpdate()
    {
        base.OnFixedUpdate();
        if (isStone && stone!.Transform.Position.Y > Transform.Position.Y + Height) SetStone(false, null);
    }

    private IEnumerator BeGlad()
    {
        yield return winWait;
        if (!isWin)
        {
            isFirstWin = false;
            yield break;
        }

        PlayAnim(World.Dice.Chance(0.5f) ? Cheer : Dance, true);
        Kit.GameSigns.HideHint(World);
        Effect("confetti", Transform.Position + new Vector3(0, Height + 1, 0));
    }

    private void Lose(int how, Harm by)
    {
        if (isDie || !IsRunning) return;
        isDie = true;
        harm = by;
        PlayAnim(how);
        Sound("Grunt 4", 3);
        Effect("hit", Transform.Position + new Vector3(0, 1, 0));
        Flow.FireFailRun();
    }
}
