/*
 * Checks how the bars of a fighter follow health, energy and shield, and how a boss divides his
 * health into lives. Make and Boss set up a hud below a manager, and Bar gives it images 100 wide,
 * so that with a maximum of 100 a width reads as the value itself. A test sets data, resets the
 * hud, animates a change and lets the stage run before it reads widths or fills.
 */
using Zuz.Battle;

namespace Tests.Battle;

/// <summary>
/// Tests in one xUnit collection do not run side by side. Each test case gets a new instance, and
/// so a battle of its own.
/// </summary>
[Collection("client")]
public sealed class BarTests : IDisposable
{
    private readonly SmallBattle battle = new();

    public void Dispose() => battle.Dispose();

    [Fact]
    public void HealthJumpsAndTheRestRunsAfterIt()
    {
        using var _ = battle.Use();
        var hud = Make<BattleHud>();
        hud.hp_bg = Bar("Ground");
        hud.hp_bar = Bar("Health");
        hud.hp_di = Bar("Rest");
        hud.mp_bg = Bar("Energy ground");
        hud.mp_bar = Bar("Energy");
        hud.SetData(new() { hp = 100, hp_max = 100, mp = 50, mp_max = 100 });
        hud.ResetHud();

        hud.AnimateHp(-40, 2, 1, 40);
        hud.AnimateMp(25);
        // Health shows 100 - 40 = 60 at once, while the rest and the energy have not moved yet.
        Assert.Equal((60, 100, 50), (hud.hp_bar.Rectangle.Width, hud.hp_di.Rectangle.Width, hud.mp_bar.Rectangle.Width));
        battle.Stage.Frames(6);
        // At speed 1 a whole bar takes a second; six frames take the rest about 10 of its 100.
        Assert.Equal(90, hud.hp_di.Rectangle.Width, 1f);
        battle.Stage.Frames(60);
        Assert.Equal((60, 75), (hud.hp_di.Rectangle.Width, hud.mp_bar.Rectangle.Width));

        hud.AnimateHp(-59, 2, 1, 59);
        Assert.Equal(1, hud.hp_bar.Rectangle.Width);
        // Health is 1 by now, so this blow must stop at 0 and not go on to -999.
        hud.AnimateHp(-1000, 2, 1, 1000);
        Assert.Equal((0, 0), (hud.hp, hud.hp_bar.Rectangle.Width));
    }

    /// <summary>Some bars are filled instead of laid out. A shield is measured as health there, too, and begins where that ends.</summary>
    [Fact]
    public void FilledBarsShowTheSame()
    {
        using var _ = battle.Use();
        var hud = Make<BattleHud>();
        hud.directionOverride = BattleHudStyle.Direction.Fill;
        hud.hp_bar = Bar("Health");
        hud.hp_di = Bar("Rest");
        hud.mp_bar = Bar("Energy");
        hud.sp_bar = Bar("Shield");
        hud.sp_bar.FillMethod = FillMethod.Horizontal;
        hud.spFillHelp = new(hud.sp_bar);
        hud.SetData(new() { hp = 100, hp_max = 200, mp = 25, mp_max = 100, sp = 40, sp_max = 200 });
        hud.ResetHud();
        battle.Stage.Seconds(1);
        // The shield fills 40 / 200 = 0.2 of the bar and begins at the end of health, 0.5, hence
        // 0.7. Rounding takes away the error of the float sum.
        Assert.Equal((0.5f, 0.5f, 0.25f, 0.7f), (hud.hp_bar.Fill, hud.hp_di.Fill, hud.mp_bar.Fill, MathF.Round(hud.sp_bar.Fill, 4)));

        hud.AnimateHp(-50, 2, 1, 50);
        hud.AnimateMp(50);
        hud.AnimateSp(-20);
        Assert.Equal((0.25f, 0.5f, 0.25f), (hud.hp_bar.Fill, hud.hp_di.Fill, hud.mp_bar.Fill));
        battle.Stage.Seconds(1);
        // Health is 50 / 200 = 0.25 and energy (25 + 50) / 100 = 0.75. The shield is 20 / 200 on
        // top of the new health: 0.1 + 0.25 = 0.35.
        Assert.Equal((0.25f, 0.75f, 0.35f), (hud.hp_di.Fill, hud.mp_bar.Fill, MathF.Round(hud.sp_bar.Fill, 4)));
    }

    [Theory]
    [InlineData("cosy", 0)]
    [InlineData("cozy", 1)]
    public void AStateWithoutAPictureIsTold(string name, int errors)
    {
        using var _ = battle.Use();
        using var log = new LogProbe($"'{name}'");
        var hud = Make<BattleHud>();
        // "cosy" is a known state with an empty picture and logs nothing; "cozy" is missing from
        // the map and logs one error.
        hud.manager!.style!.buffIcons = new() { m_SpriteMaps = { ["cosy"] = new() } };
        hud.UpdateBuffGo(Bar("Sign").Object, name, 1);
        Assert.Equal(errors, log.Entries.Count);
    }

    /// <summary>
    /// Three lives of 1000 count from 0, so 2500 is half of life 2. At the border, 2000 is life 1
    /// in full and not life 2 empty. 1004 does not divide evenly by 7, yet full health must still
    /// be the last life, 6, in full.
    /// </summary>
    [Theory]
    [InlineData(3000, 2, 1)]
    [InlineData(2500, 2, 0.5f)]
    [InlineData(2000, 1, 1)]
    [InlineData(900, 0, 0.9f)]
    [InlineData(0, 0, 0)]
    [InlineData(1004, 6, 1, 1004, 7)]
    public void ABossHasALifeForEachPartOfHisHealth(double health, int layer, float share, double most = 3000, int lives = 3)
    {
        using var _ = battle.Use();
        var hud = Boss(most, lives);
        hud.GetLayerAndPercent(health, out var found, out var percent);

        Assert.Equal((layer, share), (found, percent));
    }

    [Fact]
    public void TheRestOfABossRunsThroughHisLivesInASecondAtMost()
    {
        using var _ = battle.Use();
        var hud = Boss(3000);

        hud.AnimateHp(-2100, 2, 1, 2100);
        Assert.Equal((0, 0.9f), (hud.targetLayer, hud.targetPercent));
        battle.Stage.Frames(30);
        // The rest runs from 2 + 1 = 3 down to 0 + 0.9, a way of 2.1. Half a second leaves it near
        // 3 - 1.05 = 1.95.
        Assert.InRange(hud.currentLayer + hud.currentPercent, 1.7f, 2.1f);
        battle.Stage.Frames(35);
        Assert.Equal((0, 0.9f), (hud.currentLayer, hud.currentPercent));
    }

    private BattleHudBoss Boss(double health, int lives = 3)
    {
        var hud = Make<BattleHudBoss>();
        hud.mp_bar = Bar("Energy");
        // Two pairs of bars are given, however many lives the boss has.
        for (var i = 0; i < 2; i++)
        {
            hud.bar.Add(Bar($"Life {i}"));
            hud.bar_di.Add(Bar($"Rest {i}"));
        }

        hud.SetData(new() { hp = health, hp_max = health, mp_max = 100, layerCount = lives });
        hud.ResetHud();
        return hud;
    }

    private T Make<T>() where T : BattleHud
    {
        var manager = battle.Stage.World.Create<BattleHudManager>("Bars");
        manager.style = new() { animatSpeed = 1 };
        return battle.Stage.World.Create<T>("Bar", manager.Transform);
    }

    private Image Bar(string name)
    {
        var bar = battle.Stage.World.Create<Image>(name);
        bar.Rectangle.Size = new(100, 10);
        return bar;
    }
}
