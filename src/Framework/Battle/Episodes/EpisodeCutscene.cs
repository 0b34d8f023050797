namespace Zuz.Battle;

/// <summary>Waits for a dialogue, a narrator or a picture story.</summary>
public class EpisodeCutscene : Episode
{
    public string? res;
    public SceneObject? prefab;
    public BattleCutscene? cutscene;

    private readonly AssetTicket ticket = new();

    public override void Play(bool main)
    {
        if (prefab == null || player == null || player.hub == null) return;
        var hub = player.hub;
        var made = hub.World.Instantiate(prefab, hub.Transform);
        cutscene = made.Get<BattleCutscene>();
        if (cutscene == null)
        {
            made.Destroy();
            return;
        }

        if (made.GetBelow<Canvas>(true) is { } canvas) canvas.Camera = hub.battleCamera;
        if (hub.input != null) cutscene.CaptureInput(hub.input);
        if (hub.bubbleManager != null) hub.bubbleManager.DestroyBattleIntroductionBubble();
        cutscene.player = player;
        cutscene.Play();
    }

    public override bool IsPlaying()
    {
        if (cutscene == null) return false;
        if (cutscene.IsPlaying()) return true;
        End();
        return false;
    }

    public override void Stop()
    {
        if (cutscene == null) return;
        cutscene.Stop();
        End();
    }

    public override void Load()
    {
        if (!string.IsNullOrEmpty(res)) ticket.Asset<SceneObject>(res, loaded => prefab = loaded);
    }

    public override void Unload()
    {
        prefab = null;
        ticket.Cancel();
    }

    public override bool IsLoaded() => string.IsNullOrEmpty(res) || ticket.IsLoaded;

    public override void CollectLoadingTask(List<LoadingTask> taskList) => taskList.Add(this);

    public override string? GetResourceName() => res;

    public override void Clear()
    {
        Stop();
        Unload();
        res = null;
        base.Clear();
    }

    private void End()
    {
        if (player != null && player.hub != null && player.hub.input != null) cutscene!.ReleaseInput(player.hub.input);
        cutscene!.Object.Destroy();
        cutscene = null;
    }
}
