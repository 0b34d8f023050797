/*
 * Shows and hides the effects for full energy and low health. The refresh methods are called after
 * hp, mp or their limits change and compare what is wanted with effect, hpWarningEffect and
 * isHpBlinking, so repeated calls do not stack effects. Show takes an object from GameObjectPool
 * and Release gives it back, while Blink swaps materials and keeps the old ones in
 * hpBlinkDefSetting.
 */
using Zuz.Base;

namespace Zuz.Battle;

// What glows and blinks when there is much energy, or little health.
public partial class BattleHud
{
    public void RefreshMpEffect()
    {
        if (data is null || Style is not { IsDestroyed: false } style) return;
        // Energy has to be full: with an mp_max of 100, 99 releases the effect and 100 shows it.
        if (mp < data.mp_max) Release(PoolType.MpEffect, ref effect);
        else if (effect == null) effect = Show(PoolType.MpEffect, style.mpEffect, style.mpEffectOffset);
    }

    public void RefreshHpEffect()
    {
        if (data is not { hp_max: > 0 } || Style == null) return;
        RefreshHPWarningEffect();
        RefreshHPWarningBlink();
    }

    public void RefreshHPWarningEffect()
    {
        if (Style is not { IsDestroyed: false } style || style.hpWarningEffect == null) return;
        if (!IsLow) Release(PoolType.HudEffect, ref hpWarningEffect);
        else if (hpWarningEffect == null) hpWarningEffect = Show(PoolType.HudEffect, style.hpWarningEffect, style.hpWarningEffectOffset);
    }

    public void RefreshHPWarningBlink()
    {
        // Blink may run only on a change. A second Blink(true) would save the blinking material as
        // the one to go back to.
        if (Style is { enableHpWarningBlink: true } && IsLow != isHpBlinking) Blink(IsLow);
    }

    /// <summary>
    /// The limit itself is not low: with 0.25 and a maximum of 1000, 249 is low and 250 is not.
    /// </summary>
    private bool IsLow => data is { hp_max: > 0 } && Style is { IsDestroyed: false } style && hp / data.hp_max < style.hpWarningMinLimit;

    private SceneObject? Show(PoolType pool, SceneObject? template, Vector3 offset)
    {
        if (template == null) return null;
        var made = GameObjectPool.GetPrefabPoolGameObject(template, pool, root, false);
        if (made == null) return null;
        made.Transform.SetLocalPose(offset, Quaternion.Identity, new(EffectSize));
        made.SetActive(true);
        return made;
    }

    private static void Release(PoolType pool, ref SceneObject? shown)
    {
        if (shown != null) GameObjectPool.ReleasePrefabPoolGameObject(pool, shown);
        // The field must be emptied, since the refresh methods take null as leave to show a new
        // effect.
        shown = null;
    }

    private void Blink(bool on)
    {
        isHpBlinking = on;
        foreach (var entry in hpBlinkGraphics)
        {
            if (entry.graphic == null) continue;
            var graphic = entry.graphic;
            if (entry.showModel == ShowModel.Trigger) graphic.Object.SetActive(on);
            if (!on)
            {
                if (!hpBlinkDefSetting.Remove(graphic, out var saved)) continue;
                graphic.Material = saved.defMaterial;
                // Without a material of its own the entry got a copy made below, which is
                // destroyed here; a given material is kept for the next time.
                if (entry.material == null) saved.material!.Destroy();
                continue;
            }

            var copy = entry.material != null ? entry.material : (Material)graphic.UsedMaterial.Copy();
            copy.Values.Set(BlinkSwitch, 1f);
            copy.SetKeyword(BlinkKeyword, true);
            hpBlinkDefSetting[graphic] = entry with { defMaterial = graphic.Material, material = copy };
            graphic.Material = copy;
        }
    }
}
