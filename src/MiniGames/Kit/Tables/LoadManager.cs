namespace Kit;

/// <summary>Loads the pieces of a level for a game that is already there, and lets it begin when all have come. Each game derives its own.</summary>
public abstract class LoadManager<TList, T> : Component where TList : LvList<TList, T> where T : lvInfo
{
    private Action<TList>? init;
    private bool hasCome;

    public bool isLoading { get; private set; }

    public TList? mLvList { get; private set; }

    /// <summary>Where the templates of the pieces lie.</summary>
    protected abstract string baseAssetPath { get; }

    /// <param name="init">
    /// Builds the level, in a frame in which the whole game is awake. Without a layout that holds what the rules need the game is lost.
    /// </param>
    public void StartLoad(int levelId, Action<TList> init)
    {
        this.init = init;
        isLoading = true;
        hasCome = false;
        LoadAssest(GameEntry.Of(World)!.Session, levelId, list => (mLvList, hasCome) = (list, true));
    }

    protected abstract void LoadAssest(GameSession session, int lv, Action<TList?> done);

    protected override void OnUpdate()
    {
        if (!hasCome) return;
        isLoading = false;
        hasCome = false;
        var game = GameEntry.Of(World)!;
        if (mLvList is null)
        {
            game.Fail();
            return;
        }

        Log.Info("加载结束");
        try
        {
            init!(mLvList);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            game.Fail();
            return;
        }

        game.SetStatePlaying();
    }
}
