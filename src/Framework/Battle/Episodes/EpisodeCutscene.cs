namespace Zuz.Battle;

/// <summary>Waits for a dialogue, a narrator or a picture story.</summary>
public class EpisodeCutscene : AssetEpisode
{
    public SceneObject? prefab;
    public BattleCutscene? cutscene;

    /// <summary>What it has captured. Whoever leaves the battle meanwhile takes the stage away before this ends.</summary>
    private BattleInput? input;

    public override void Play(bool main)
    {
        Stop();
        if (prefab == null || player == null || player.hub == null) return;
        var hub = player.hub;
        var made = hub.World.Instantiate(prefab, hub.Transform);
        cutscene = made.Get<BattleCutscene>();
        if (cutscene == null)
        {
            made.Destroy();
            return;
        }

        if (!made.IsActive)
        {
            // Nobody sees it on a hidden stage. Scripts give their texts in turn, though: the next one would get those of this one.
            cutscene.LocalizeText();
            made.DestroyNow();
            cutscene = null;
            return;
        }

        if (made.GetBelow<Canvas>(true) is { } canvas) canvas.Camera = hub.battleCamera;
        input = hub.input;
        if (input != null) cutscene.CaptureInput(input);
        if (hub.bubbleManager != null) hub.bubbleManager.DestroyBattleIntroductionBubble();
        cutscene.player = player;
        cutscene.Play();
    }

    public override bool IsPlaying()
    {
        if (cutscene != null && cutscene.IsPlaying()) return true;
        End();
        return false;
    }

    public override void Stop()
    {
        if (cutscene != null) cutscene.Stop();
        End();
    }

    public override void Load()
    {
        if (!string.IsNullOrEmpty(res)) Ticket.Asset<SceneObject>(res, loaded => prefab = loaded);
    }

    public override void Unload()
    {
        prefab = null;
        base.Unload();
    }

    public override void Clear()
    {
        Stop();
        base.Clear();
    }

    /// <summary>A script may have taken it away already. It would go on taking all taps.</summary>
    private void End()
    {
        if (input != null) cutscene!.ReleaseInput(input);
        if (cutscene != null) cutscene.Object.Destroy();
        cutscene = null;
        input = null;
    }
}
