/*
 * Draws health as a layer number and a share of that layer, once for the life bars (target) and
 * once for the rests behind them (current). AnimateHp sets the target at once; after a loss
 * OnUpdate lets the current values run down to it, layer by layer. If bossHpData.IsBoss() holds,
 * the layers are stretches of damage instead, and both pairs are set together. SetCurrentLayer and
 * SetTargetLayer switch the pictures and ask for a Sort, which OnUpdate does once at the end of
 * the frame. The base OnUpdate is not called, so its shield and hp_di do not move here.
 */
namespace Zuz.Battle;

/// <summary>
/// The long bar of a boss. Either his lives lie in it over one another, each in a picture of its own, or it counts up the damage that
/// was done to him.
/// </summary>
public class BattleHudBoss : BattleHud
{
    /// <summary>The life that comes next, seen through the present one.</summary>
    private static readonly Color Below = new(0.37f, 0.37f, 0.37f);

    /// <summary>Less of a life than anybody sees.</summary>
    private const float Sliver = 1e-6f;

    /// <summary>Where the signs of states go when there is no level above them.</summary>
    private static readonly Vector3 SignsPlace = new(-111, -173, 0);

    /// <summary>Used in turn: life n shows number n mod count.</summary>
    public List<Image?> bar = [];

    /// <summary>The rests that run out behind them.</summary>
    public List<Image?> bar_di = [];

    public Image? hp_indicator, mp_indicator;
    public Text? layerText;
    public Curve? hp_indicator_height_curve, hp_indicator_posy_curve, mp_indicator_height_curve, mp_indicator_posy_curve,
        indicator_posx_curve;

    /// <summary>Where the rests are, and where they go to.</summary>
    [NotStored] public float currentPercent, targetPercent;

    [NotStored] public int currentLayer, targetLayer;
    [NotStored] public double hpPerLayer;
    [NotStored] public List<(float Key, Image? Image)> sortinglist = [];
    [NotStored] public bool needSort;

    /// <summary>In lives and bars a second.</summary>
    [NotStored] public float hpSpeed = 1, mpSpeed = 1;

    /// <summary>
    /// Unlike hp it is not limited by hp_max, and it picks the stretch in GetBossLayerAndPercent.
    /// </summary>
    [NotStored] public double totalDamage;

    public override void ResetHud()
    {
        if (data is null) return;
        ResetMp();
        ResetHp();
        if (level != null) UpdateLevel(data.level);
        if (!data.bossHpData.IsBoss()) return;
        // With more than one list in the manager the signs keep their places.
        if (buffList != null && manager!.buffListDict is not { Count: > 1 }) buffList.LocalPosition = SignsPlace;
        if (level != null && level.Transform.Parent is { IsDestroyed: false } place) place.Object.SetActive(false);
    }

    public void ResetMp()
    {
        mp = data!.mp;
        mp_size = data.mp / data.mp_max;
        SetMp(mp_size);
    }

    public void ResetHp()
    {
        // At least one life, so that a layerCount of 0 does not divide by zero.
        hpPerLayer = data!.hp_max / Math.Max(1, data.layerCount);
        totalDamage = 0;
        int layer;
        float percent;
        // Here hp counts upwards from 0 as damage, whatever data.hp says.
        if (data.bossHpData.IsBoss()) GetBossLayerAndPercent(hp = 0, out layer, out percent);
        else GetLayerAndPercent(hp = data.hp, out layer, out percent);
        SetCurrentLayer(layer, percent);
        SetTargetLayer(layer, percent);
        hp_size = percent;
    }

    public override void AnimateHp(int deltaHp, uint from, uint caster, int dmg)
    {
        if (data is null) return;
        int layer;
        float percent;
        if (data.bossHpData.IsBoss())
        {
            // A loss arrives as a negative number, so subtracting it raises hp: -50 takes it from
            // 0 to 50.
            hp = Clamp(hp - deltaHp, 0, data.hp_max);
            totalDamage += Math.Abs(deltaHp);
            GetBossLayerAndPercent(totalDamage, out layer, out percent);
            SetCurrentLayer(layer, percent);
            SetTargetLayer(layer, percent);
            BattleEvent.OnBattleBossHpChange.Tell(listener => listener(deltaHp, hp, data.hp_max));
            return;
        }

        hp = Clamp(hp + Scaled(deltaHp), 0, data.hp_max);
        GetLayerAndPercent(hp, out layer, out percent);
        SetTargetLayer(layer, percent);
        if (deltaHp >= 0)
        {
            // Healing leaves no rest behind, so both pairs jump. This also keeps the rests from
            // standing below the target, which OnUpdate could not reach by counting down.
            SetCurrentLayer(layer, percent);
            return;
        }

        SetCurrentLayer(currentLayer, currentPercent);
        var way = MathF.Abs(GetDistance(currentLayer, currentPercent, layer, percent));
        hpSpeed = SpeedFor(way, Style is { IsDestroyed: false } style ? (style.bossHpAnimSpeed, style.bossHpAnimMaxTime) : (1, 1));
    }

    public override void AnimateMp(int deltaMp)
    {
        if (data is null) return;
        mp = Math.Clamp(mp + deltaMp, 0, data.mp_max);
        mp_size = mp / data.mp_max;
        // Measured from where the bar stands now, since an earlier change may still be running.
        mpSpeed = SpeedFor(MathF.Abs(mp_size - mp_bar!.Fill),
            Style is { IsDestroyed: false } style ? (style.bossMpAnimSpeed, style.bossMpAnimMaxTime) : (1, 1));
    }

    /// <summary>
    /// This bar draws no shield, so a change of it has no effect here.
    /// </summary>
    public override void AnimateSp(int deltaSp) { }

    public override void SetScale(Vector3 scale) { }

    public void SetMp(float percent)
    {
        if (mp_bar != null) mp_bar.Fill = percent;
        if (mp_indicator != null) UpdateIndicator(mp_indicator.Rectangle, mp_indicator_height_curve, mp_indicator_posy_curve, percent);
    }

    /// <summary>A life that is just full belongs to itself, not to the one above.</summary>
    public void GetLayerAndPercent(double hp, out int layer, out float percent)
    {
        // With three lives of 100, 250 gives layer 2 at 0.5. 200 gives layer 2 at 0 and is turned
        // into layer 1 at 1 below; 0 stays layer 0 at 0.
        layer = (int)MathF.Floor((float)(hp / hpPerLayer));
        percent = (float)((hp - hpPerLayer * layer) / hpPerLayer);
        // Seven lives seldom share a health evenly.
        if (percent < Sliver && layer > 0)
        {
            layer--;
            percent = 1;
        }
    }

    /// <param name="hp">All the damage so far.</param>
    public void GetBossLayerAndPercent(double hp, out int layer, out float percent)
    {
        layer = 0;
        percent = 0;
        var stretches = data!.bossHpData.data;
        for (var i = 0; i < stretches.Count; i++)
        {
            (layer, var stretch) = (i, stretches[i]);
            // The last stretch is always full and takes whatever no earlier one holds. With
            // stretches 0 to 100, 100 to 300 and a last one, 150 gives layer 1 at 0.25, and 300
            // gives layer 2 at 1.
            if (i == stretches.Count - 1) percent = 1;
            else if (stretch.hpStart <= hp && hp < stretch.hpEnd)
                percent = (float)((hp - stretch.hpStart) / (stretch.hpEnd - stretch.hpStart));
            else continue;
            return;
        }
    }

    public void SetCurrentLayer(int layer, float percent)
    {
        currentLayer = layer;
        currentPercent = percent;
        Show(bar_di, GetDiBar(layer), GetDiBar(layer - 1), percent);
    }

    public void SetTargetLayer(int layer, float percent)
    {
        targetLayer = layer;
        targetPercent = percent;
        Show(bar, GetHpBar(layer), GetHpBar(layer - 1), percent);
        if (hp_indicator != null) UpdateIndicator(hp_indicator.Rectangle, hp_indicator_height_curve, hp_indicator_posy_curve, percent);
        if (layerText == null) return;
        // Layers count from 0: the lowest life reads x1, while the first stretch of damage shows
        // no number.
        layerText.Content = data!.bossHpData.IsBoss() ? layer > 0 ? $"x{layer}" : "" : $"x{layer + 1}";
    }

    public void UpdateIndicator(Rectangle rect, Curve? heightCurve, Curve? posCurve, float percent)
    {
        // Without a curve the height stays as it is, whereas a missing position curve gives 0.
        if (heightCurve is not null) rect.SetLength(1, heightCurve.At(percent));
        rect.AnchoredPosition = new(indicator_posx_curve?.At(percent) ?? 0, posCurve?.At(percent) ?? 0);
    }

    /// <summary>
    /// Null below layer 0, so the last life has nothing to show beneath it.
    /// </summary>
    public Image? GetHpBar(int layer) => layer < 0 || bar.Count == 0 ? null : bar[layer % bar.Count];

    public Image? GetDiBar(int layer) => layer < 0 || bar_di.Count == 0 ? null : bar_di[layer % bar_di.Count];

    /// <summary>
    /// Signed and in lives: from layer 2 at 0.5 to layer 1 at 0.25 it is -1.25.
    /// </summary>
    public float GetDistance(int startLayer, float startPercent, int endLayer, float endPercent) =>
        endLayer - startLayer + (endPercent - startPercent);

    /// <summary>Higher lives lie over lower ones, and each rest just below the life that it belongs to.</summary>
    public void Sort()
    {
        var target = GetHpBar(targetLayer);
        var next = GetHpBar(targetLayer - 1);
        if (target != null) target.Color = Color.White.Fade(target.Color.A);
        if (next != null) next.Color = Below.Fade(next.Color.A);
        sortinglist.Clear();
        // Lives sit on halves and rests on whole numbers, so no keys tie. With target 1 and
        // current 2 the order from the back is life 0, rest 1, life 1, rest 2: the old rest runs
        // out over the new life.
        sortinglist.AddRange([(targetLayer + 0.5f, target), (targetLayer - 0.5f, next), (currentLayer, GetDiBar(currentLayer)),
            (currentLayer - 1, GetDiBar(currentLayer - 1))]);
        sortinglist.Sort(static (a, b) => a.Key.CompareTo(b.Key));
        foreach (var (_, image) in sortinglist)
            if (image != null) image.Transform.SetAsLast();
        // Moved last, so that number and indicators stay in front of all the bars.
        foreach (var over in new Graphic?[] { layerText, hp_indicator, mp_indicator })
            if (over != null) over.Transform.SetAsLast();
    }

    protected override void OnUpdate()
    {
        if (data is null) return;
        if (targetLayer != currentLayer || targetPercent != currentPercent)
        {
            var isLast = targetLayer == currentLayer;
            // In a higher layer the rest first runs to 0, then begins the next one down at 1,
            // until it reaches the target's layer.
            var percent = MoveTowards(currentPercent, isLast ? targetPercent : 0, hpSpeed * Clock.Delta);
            if (isLast || percent > 0) SetCurrentLayer(currentLayer, percent);
            else SetCurrentLayer(currentLayer - 1, 1);
        }

        if (mp_bar != null && mp_bar.Fill != mp_size) SetMp(MoveTowards(mp_bar.Fill, mp_size, mpSpeed * Clock.Delta));
        if (!needSort) return;
        Sort();
        needSort = false;
    }

    private static float SpeedFor(float way, (float Usual, float Longest) limits) =>
        way > 0 ? way / MathF.Min(way / limits.Usual, limits.Longest) : 1;

    private void Show(List<Image?> all, Image? present, Image? next, float percent)
    {
        foreach (var image in all)
            if (image != null) image.Object.SetActive(image == present || (percent != 1 && image == next));
        // Filled before the present one on purpose: with a single picture in the list both are the
        // same, and the present share must win.
        if (percent != 1 && next != null) next.Fill = 1;
        if (present != null) present.Fill = percent;
        needSort = true;
    }
}
