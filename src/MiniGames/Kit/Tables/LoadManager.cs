namespace Kit;

/// <summary>Loads the pieces of a level for a game that is already there, and lets it begin when all have come. Each game derives its own.</summary>
public abstract class LoadManager<TList, T> : Component where TList : LvList<TList, T> where T : lvInfo
{
    public bool isLoading { get; private set; }

    public TList? mLvList { get; private set; }

    /// <summary>Where the templates of the pieces lie.</summary>
    protected abstract string baseAssetPath { get; }

    /// <param name="init">Builds the level. Without a layout there is none, and the game is lost.</param>
    public void StartLoad(int levelId, Action<TList> init)
    {
        var game = GameEntry.Of(World)!;
        isLoading = true;
        LoadAssest(game.Session, levelId, list =>
        {
            (isLoading, mLvList) = (false, list);
            if (list is null)
            {
                game.Fail();
                return;
            }

            Log.Info("加载结束");
            init(list);
            game.SetStatePlaying();
        });
    }

    protected abstract void LoadAssest(GameSession session, int lv, Action<TList?> done);
}
