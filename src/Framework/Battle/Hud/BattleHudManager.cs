/*
 * Passes colour, alpha, clearing and resetting on to the bars listed in huds, which RegisterHud
 * fills. InitializeAfterLoad and Reset bring them to their starting state, depending on whether a
 * bar has data or asks to be skipped. Deaths and revivals reach a bar through the role's own Hud
 * instead of the list. OnCreate also gathers the places for signs of states, and MatchingScreen
 * moves the bars by half the extra height of the screen.
 */
using System.Collections;
using System.Globalization;
using Zuz.Base;

namespace Zuz.Battle;

/// <summary>All bars of a stage.</summary>
public class BattleHudManager : BattleComponent
{
    private const float Notch = 50;

    public BattleHudStyle? style;
    [NotStored] public List<BattleHud> huds = [];

    /// <summary>Where the signs of states are shown, by place, if not on the bars.</summary>
    public Dictionary<uint, SceneObject>? buffListDict;

    [NotStored] public float alpha;

    public void RegisterHud(BattleHud hud) => huds.Add(hud);

    public void SetBarColor(Color color)
    {
        foreach (var hud in huds) hud.SetBarColor(color);
    }

    /// <summary>
    /// The parameter hides the field of the same name, so the progress of FadeIn stays untouched.
    /// </summary>
    public void SetAlpha(float alpha)
    {
        foreach (var hud in huds) hud.SetAlpha(alpha);
    }

    /// <summary>Once: later calls find all bars there.</summary>
    public void FadeInBar() => StartRoutine(FadeIn(), rests: true);

    public override void InitializeAfterLoad() => Reset();

    public override void Clear()
    {
        foreach (var hud in huds) hud.Clear();
    }

    public override void Reset()
    {
        foreach (var hud in huds)
        {
            hud.ClearAllBuff();
            // Such a bar keeps its visibility and alpha; its sp and both effects are still brought
            // up to date.
            if (hud.GetIsSkipResetHud())
            {
                hud.ResetSp();
                hud.RefreshMpEffect();
                hud.RefreshHpEffect();
                continue;
            }

            hud.Object.SetActive(hud.HasData());
            hud.SetAlpha(1);
            if (hud.HasData()) hud.ResetHud();
        }
    }

    public override void NotifyDead(Role role)
    {
        // The pattern fails on null too, so roles without a bar are passed over.
        if (role.Hud is not { IsDestroyed: false } hud) return;
        hud.Object.SetActive(false);
        hud.NotifyDead();
    }

    public override void NotifyRevive(Role role)
    {
        if (role.Hud is not { IsDestroyed: false } hud) return;
        hud.Object.SetActive(true);
        hud.AnimateHp(0, 0, role.id, 0);
    }

    /// <summary>
    /// A height of exactly 0 counts as the lower area.
    /// </summary>
    public AreaType GetAreaType(Transform transform) => transform.LocalPosition.Y > 0 ? AreaType.Area_Up : AreaType.Area_Down;

    /// <summary>Moves the bars to the rows of a taller screen.</summary>
    /// <returns>By how much.</returns>
    public float MatchingScreen()
    {
        if (Get<CanvasScaler>() is not { } scaler)
        {
            Log.Error("BattleHudManager需要绑定 CanvasScaler 组件", this);
            return 0;
        }

        if (Transform is not Rectangle area)
        {
            Log.Error("BattleHudManager需要绑定 RectTransform 组件", this);
            return 0;
        }

        var notch = UtilityTool.HasNotchScreen is { } hasNotch && hasNotch() ? Notch : 0;
        // With a height of 1500 against a reference of 1400 the upper bars rise by 50 and the
        // lower ones sink by 50; a notch takes its share from the upper ones alone. The shift is
        // added to the present places, so a second call moves the bars again.
        var shift = (area.Height - scaler.ReferenceSize.Y) * 0.5f;
        foreach (var hud in huds)
        {
            var place = hud.Transform.LocalPosition;
            hud.Transform.LocalPosition =
                place with { Y = place.Y + (GetAreaType(hud.Transform) == AreaType.Area_Up ? shift - notch : -shift) };
        }

        return shift;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (hub != null && Get<CanvasScaler>() is { } scaler) hub.scalers.Add(scaler);
        if (Transform.Parent is not { IsDestroyed: false } parent || parent.Find("CanvasBuff") is not { ChildCount: > 0 } places) return;
        buffListDict = [];
        foreach (var place in places)
        {
            var name = place.Name;
            // "place_12" gives 12. Names with no underscore, or with anything but digits after the
            // last one, are left out; of two equal numbers the later place stays.
            if (name.Contains('_')
                && uint.TryParse(name.AsSpan(name.LastIndexOf('_') + 1), NumberStyles.None, CultureInfo.InvariantCulture, out var number))
                buffListDict[number] = place.Object;
        }
    }

    private IEnumerator FadeIn()
    {
        while (alpha < 1)
        {
            alpha = MathF.Min(alpha + (style == null ? 1 : style.fadeSpeed) * Clock.Delta, 1);
            SetBarColor(Color.White.Fade(alpha));
            yield return null;
        }
    }
}
