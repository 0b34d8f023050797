namespace Kesh;

/// <summary>Gets an asset by path and hands it on, at once or in a later frame; null when there is none.</summary>
public delegate void GameLoader(string path, Action<EngineObject?> done);

/// <summary>Hears "Finish" with a result, "Close" and, from few games, "Suspend".</summary>
public delegate void GameMessager(string message, object[]? values);

/// <summary>What every small game can be told. Scripts know these names.</summary>
public interface IFGame
{
    /// <param name="levelId">From 1 on.</param>
    void Open(int levelId, GameLoader loader, GameMessager messager);

    GAME_STATE State();

    /// <summary>The same level from the start.</summary>
    void Reset();

    void Pause();

    void Resume();

    /// <summary>The player gives up.</summary>
    void Fail();

    void Close();
}

/// <summary>A game that keeps a small record with its host.</summary>
public interface IFTinyNet
{
    /// <summary>To be called before <see cref="IFGame.Open"/>.</summary>
    /// <param name="setter">Takes a key, a text, and an action that hears "0" when it is stored.</param>
    /// <param name="getter">Takes a key, and an action that hears the text, empty when nothing is stored.</param>
    void SetupNetAPI(Action<string, string, Action<string>> setter, Action<string, Action<string>> getter);
}

public enum GAME_STATE
{
    NONE,
    LOADING,
    PLAYING,
    PAUSE,
    FINISH,

    /// <summary>Left through a way out of its own.</summary>
    SUSPEND,
}
