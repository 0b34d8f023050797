using Kesh.MiniGameBase;
using static ZedovaVuvavuMiniGame.GameConfig.ZedovaVuvavuEnter_MsgCode;

namespace ZedovaVuvavuMiniGame;

/// <summary>Move the plugs of tangled ropes until none lies across another.</summary>
public sealed class ZedovaVuvavuEnter : GameEntry<ZedovaVuvavuEnter>, IEventSink
{
    public const string Folder = "divivezeri/zedovavuvavu/game/";

    public const int RopeLayer = 12;

    private static readonly GameConfig.ZedovaVuvavuEnter_MsgCode[] Answers = [GAME_SUCCESS, GAME_FAIL, GAME_CLOSE];

    /// <summary>A level is built when its file has come.</summary>
    protected override bool LoadsMore => true;

    public override void Pause()
    {
        base.Pause();
        Tell(STAGE_PAUSE);
    }

    public override void Resume()
    {
        base.Resume();
        if (state == GAME_STATE.PLAYING) Tell(STAGE_RESUME);
    }

    public static void Send(GameConfig.ZedovaVuvavuEnter_MsgCode code) => EventMessager.SendEvent((int)code, null);

    public void OnExcute(int code, object? context)
    {
        switch ((GameConfig.ZedovaVuvavuEnter_MsgCode)code)
        {
            // A level that is over stays as it is, until the host says what comes next.
            case GAME_SUCCESS: Session.Finish(ResultOf(true)); break;
            case GAME_FAIL: Session.Finish(ResultOf(false)); break;
            case GAME_CLOSE: Close(); break;
        }
    }

    protected override string[] AssetsOf(int level) => [Folder + "zedovavuvavugame.prefab"];

    protected override object[] ResultOf(bool won) => [0, won, won ? 100 : 0];

    /// <summary>A level of one's own is none that the host could open.</summary>
    protected override bool Restart(World world)
    {
        if (!ZedovaVuvavuGame.levelsManager.IsOwn) return false;
        Send(STAGE_RESET);
        return true;
    }

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        // Plugs and places are in nobody's way: ropes touch each other, and what lies in their layer.
        for (var layer = 0; layer < Layers.Count; layer++) world.Layers.SetTouch(RopeLayer, layer, layer == RopeLayer);
        world.Clock.FixedStep = 0.02f;
        world.Clock.LongestFrame = 0.3333333f;
        foreach (var answer in Answers) EventMessager.RegisterEvent((int)answer, this);
        var root = base.Begin(world, assets);
        root.GetBelow<ZedovaVuvavuGame>(true)!.LoginInToGame(levelId);
        return root;
    }

    /// <summary>The host speaks from outside of the game.</summary>
    private void Tell(GameConfig.ZedovaVuvavuEnter_MsgCode code)
    {
        if (World is not { } game) return;
        using (game.Use()) Send(code);
    }
}
