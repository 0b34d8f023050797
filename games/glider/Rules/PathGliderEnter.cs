namespace PathGlider;

/// <summary>Draw where a handle flies; an acrobat hangs below it, lower than one thinks.</summary>
public sealed class PathGliderEnter : GameEntry<PathGliderEnter>
{
    private WorldManager? Manager => gameObj is { IsDestroyed: false } game ? game.GetBelow<WorldManager>(true) : null;

    protected override string[] AssetsOf(int level) => [GameDefine.PREFAB_GAME, string.Format(GameDefine.PREFAB_LEVEL, level)];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        // His world is his own, so nothing of it has to be put back.
        foreach (var layer in new[] { GameDefine.LAYER_ROLE, GameDefine.LAYER_HANDLE }) world.Layers.SetTouch(GameDefine.LAYER_ROLE, layer, false);
        var game = base.Begin(world, assets);
        world.Instantiate((SceneObject)assets[1], Vector3.Zero, Quaternion.Identity, game.Transform.Find("World"));
        game.GetBelow<WorldManager>()!.InitBattle(levelId);
        return game;
    }

    /// <summary>A round that still runs only gets its things back; one that is over is opened anew.</summary>
    public override void Reset()
    {
        if (state is not (GAME_STATE.PLAYING or GAME_STATE.PAUSE) || World is not { } world || Manager is var manager && manager == null)
        {
            base.Reset();
            return;
        }

        using (world.Use()) manager.ResetBattle();
        Resume();
    }

    public override void Fail()
    {
        if (state is GAME_STATE.PLAYING or GAME_STATE.PAUSE && Manager is { CurGameState: not EGameState.Over } manager && !manager.IsDestroyed) manager.OnQuit();
        else base.Fail();
    }
}
