using Zuz.Battle;

/// <summary>Lets the bars of an actor vanish for a while.</summary>
[NotPatchable]
public class HudTrack : NodeTrack;

[NotPatchable]
public class HudClip : NodeClip<HudBehaviour>;

[Stored]
[NotPatchable]
public class HudBehaviour : NodeBehaviour
{
    /// <summary>From 0 at the start of the clip to 1 at its end.</summary>
    public Curve alpha = Curve.Flat((0, 1), (1, 0));

    private BattleHud? Hud => node == null || node.Hud == null ? null : node.Hud;

    public override void OnPlay(Playable playable, FrameInfo frame)
    {
        if (Hud is { IsDestroyed: false } hud) hud.Clear();
    }

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        if (Hud is { IsDestroyed: false } hud) hud.SetAlpha(alpha.At(playable.Duration > 0 ? playable.Time / playable.Duration : 1));
    }

    public override void OnGraphStop(Playable playable)
    {
        if (Hud is { IsDestroyed: false } hud) hud.SetAlpha(1);
    }
}
