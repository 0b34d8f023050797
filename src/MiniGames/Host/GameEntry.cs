using System.Text.Json;

namespace Kesh;

/// <summary>
/// What a small game tells of itself: the assets of a level. All else has an answer here that most games keep.
/// Scripts use the members by name, and find the game by <c>Instance</c>. It outlives its levels: what they count stands in their components.
/// </summary>
public abstract class GameEntry<T> : GameEntry where T : GameEntry<T>, new()
{
    private static T? instance;

    public static T Instance => instance ??= new();
}

/// <inheritdoc cref="GameEntry{T}"/>
public abstract class GameEntry : IFGame
{
    /// <summary>Seconds until everything in a new level listens.</summary>
    private const float Waking = 0.15f;

    private GameSession? session, lastSession;
    private bool isReady;
    private int losses;
    private float begun;

    /// <summary>Games that lead from level to level by themselves keep it up to date.</summary>
    public int levelId { get; protected set; }

    public GAME_STATE state { get; protected set; }

    /// <summary>The root of the running level.</summary>
    public SceneObject? gameObj { get; private set; }

    /// <summary>A result was asked for, or the level is being left: nothing that was on its way counts any more.</summary>
    public bool isEnd { get; protected set; } = true;

    /// <summary>
    /// The player has won. Rules that still show it for a while before <see cref="Success"/> say so at the winning move: from then on no sign leads
    /// away from it, and whoever leaves by other ways keeps his win. The level before, which may still be on show, wins nothing any more.
    /// </summary>
    public bool IsWon { get; set => field = value && session is { IsAskedFromBefore: false }; }

    /// <summary>The same level was lost twice in a row: whoever can show a way does so now.</summary>
    public bool NeedsHelp => losses >= 2;

    public Action<string, string, Action<string>>? NetSetter { get; private set; }
    public Action<string, Action<string>>? NetGetter { get; private set; }

    /// <summary>Hears of each level that was won in games that lead on to the next one by themselves.</summary>
    public Action<int>? Passed { get; set; }

    /// <summary>The key of its record.</summary>
    public virtual string gameType => "25";

    /// <summary>Where it lives while it is open.</summary>
    public World? World => session?.World;

    /// <summary>Seconds that its level has been played since it began, or began anew.</summary>
    public virtual float Played => World is { } world ? world.Clock.Time - begun : 0;

    /// <summary>For what loads more assets on its way. In the frame in which a game is left it brings nothing any more.</summary>
    public GameSession Session => session ?? lastSession ?? throw new InvalidOperationException($"{GetType().Name} is not open.");

    /// <summary>What the host hears; most games send 51 whatever happened.</summary>
    protected virtual object[] ResultOf(bool won) => [won, 51];

    /// <summary>Whether a win or loss counts in the present state.</summary>
    protected virtual bool CanEnd => state is not (GAME_STATE.NONE or GAME_STATE.FINISH);

    /// <summary>Whether the host hears of a win when the player leaves on the way, by <see cref="Suspend"/>.</summary>
    protected virtual bool LeavingWins => false;

    /// <summary>Whether one sees and touches what lies below it as long as it is suspended. The others only stand still.</summary>
    protected virtual bool HidesWhenSuspended => false;

    /// <summary>Whether a level goes on loading after it has begun, and says itself when it is ready.</summary>
    protected virtual bool LoadsMore => false;

    /// <summary>Most frames in which a level builds itself before it is seen. Where that takes longer, one sees it half done.</summary>
    protected virtual int HiddenFrames => 0;

    /// <summary>The paths of what a level needs, the most important first.</summary>
    protected abstract string[] AssetsOf(int level);

    /// <summary>What else it needs, when only what came first tells it, such as a table of levels. Null when there is no such level.</summary>
    protected virtual string[]? AssetsAfter(EngineObject[] first) => [];

    /// <summary>Whether a level is played also where the host has no such asset. It is then left out of those that the level begins with.</summary>
    protected virtual bool CanDoWithout(string path) => false;

    /// <summary>What the panel of a level can ask of its game, by name.</summary>
    public Dictionary<string, Action> LevelActions() => new()
    {
        ["Open"] = Reopen,
        ["State"] = () => Log.Info(state.ToString()),
        ["Reset"] = Reset,
        ["Pause"] = Pause,
        ["Fail"] = Fail,
        ["Suspend"] = Suspend,
        ["Close"] = Close,
    };

    /// <summary>Brings a level to life from its assets, and returns its root.</summary>
    protected virtual SceneObject Begin(World world, EngineObject[] assets) => world.Instantiate((SceneObject)assets[0]);

    /// <summary>The game that lives in a world.</summary>
    public static GameEntry? Of(World world) => world.System<Home>().Game;

    /// <summary>The game that was opened from a world and lies above it.</summary>
    public static GameEntry? Above(World host)
    {
        foreach (var game in host.System<Guests>().Games)
            if (game.session?.Host == host) return game;
        return null;
    }

    public virtual void Open(int levelId, GameLoader loader, GameMessager messager)
    {
        if (levelId != this.levelId) losses = 0;
        this.levelId = levelId;
        isEnd = true;
        IsWon = false;
        isReady = false;
        state = GAME_STATE.LOADING;
        session = new(loader, messager, session);
        session.Host.System<Guests>().Games.Add(this);
        session.Load(AssetsOf(levelId), Begin, Close, AssetsAfter, CanDoWithout);

        void Begin(World world, EngineObject[] assets)
        {
            isEnd = false;
            begun = 0;
            world.System<Home>().Game = this;
            gameObj = this.Begin(world, assets);
            world.Whole = gameObj;
            if (!LoadsMore) SetStatePlaying();
            FollowState();
            for (var frame = 0; frame < HiddenFrames && state == GAME_STATE.LOADING && !world.HasPendingWork; frame++) world.Step(Stage.UsualFrame);
        }
    }

    public GAME_STATE State() => state;

    /// <summary>All is loaded.</summary>
    public void SetStatePlaying()
    {
        if (session is { IsAskedFromBefore: true }) return;
        isReady = true;
        if (World is { } world)
        {
            world.Drawing.IsHidden = false;
            world.Input.Delay(Waking);
        }

        // A pause may have come while it was loading.
        if (state == GAME_STATE.LOADING) state = GAME_STATE.PLAYING;
    }

    /// <summary>The same level once more. One that is still played begins again as it stands, where <see cref="Restart"/> can do that.</summary>
    public virtual void Reset()
    {
        Log.Info("Reset");
        if (!isEnd && state is GAME_STATE.PLAYING or GAME_STATE.PAUSE && World is { } world)
        {
            using var _ = world.Use();
            if (gameObj != null) gameObj.ForgetMoods();
            if (Restart(world))
            {
                // Fingers that still lie there lead on as soon as they move, as in a level that was loaded anew.
                world.Device.Worlds.LetGo(world);
                PlayAgain();
                GoOn();
                return;
            }
        }

        Reopen();
    }

    /// <summary>The level has begun anew where it stands, maybe after its end: how it ends now is told as well.</summary>
    public void PlayAgain()
    {
        if (session is not { IsAskedFromBefore: false, World: { } world }) return;
        session.PlayAgain();
        begun = world.Clock.Time;
        isEnd = false;
        IsWon = false;
        if (state == GAME_STATE.FINISH) GoOn();
    }

    /// <summary>Puts everything back to its place, called in the game's own world. False where the level has to be loaded for that.</summary>
    protected virtual bool Restart(World world) => false;

    public virtual void Pause()
    {
        Log.Info("Pause");
        GoTo(GAME_STATE.PAUSE);
    }

    public virtual void Resume()
    {
        Log.Info("Resume");
        GoOn();
    }

    /// <summary>The player leaves through a way out of the game's own.</summary>
    public virtual void Suspend()
    {
        Log.Info("Suspend");
        if (LeavingWins && CanEnd && isReady)
        {
            isEnd = true;
            session?.Finish(ResultOf(true));
        }

        GoTo(GAME_STATE.SUSPEND);
    }

    public void Success() => End(true);

    public virtual void Fail() => End(false);

    public virtual void Close()
    {
        isEnd = true;
        IsWon = false;
        state = GAME_STATE.NONE;
        gameObj = null;
        var ended = session;
        session = null;
        lastSession = ended ?? lastSession;
        ended?.Close();
        Log.Info("Close");
        // Whoever answers by closing it, too, hears nothing more.
        ended?.Tell("Close");
    }

    public void SetupNetAPI(Action<string, string, Action<string>> setter, Action<string, Action<string>> getter) =>
        (NetSetter, NetGetter) = (setter, getter);

    /// <summary>Reports a win or loss: the first one of an opening counts.</summary>
    protected virtual void End(bool won)
    {
        if (!CanEnd || session is not { IsAskedFromBefore: false } ended) return;
        isEnd = true;
        state = GAME_STATE.FINISH;
        IsWon = won;
        Log.Info(won ? "Success" : "Fail");
        losses = won ? 0 : losses + 1;
        if (World is { IsClosed: false } world) ShowEnd(world, won);
        // Whoever closed it there, or began the next one, is told nothing of this one.
        ended.Finish(ResultOf(won));
    }

    /// <summary>What the level itself makes of it. The host hears of it only then, since it may begin another level at once.</summary>
    protected virtual void OnEnd(bool won) { }

    /// <summary>Scripts may listen to what happens there: an error of theirs takes no win away.</summary>
    private void ShowEnd(World world, bool won)
    {
        try
        {
            using (world.Use()) OnEnd(won);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    /// <summary>Reads the game's record from the host; a fresh one when nothing is stored. Nobody hears of one that makes no sense.</summary>
    protected void ReadRecord<TRecord>(Action<TRecord> done) where TRecord : class, new()
    {
        if (NetGetter is null) done(new());
        else
            ReadRecord(text =>
            {
                if (Parse<TRecord>(text) is { } record) done(record);
            });
    }

    /// <summary>The same as the host keeps it. One that fails at this, or at storing, keeps nobody from playing and winning.</summary>
    protected void ReadRecord(Action<string> done) => NetGetter.Tell(getter => getter(gameType, done));

    protected void WriteRecord<TRecord>(TRecord record)
    {
        var text = JsonSerializer.Serialize(record, JsonStyle.Fields);
        NetSetter.Tell(setter => setter(gameType, text, answer =>
        {
            if (answer == "0") Log.Info("设置成功");
            else Log.Warn("设置失败");
        }));
    }

    private static TRecord? Parse<TRecord>(string text) where TRecord : class, new()
    {
        try
        {
            return string.IsNullOrEmpty(text) ? new() : JsonSerializer.Deserialize<TRecord>(text, JsonStyle.Fields) ?? throw new JsonException(text);
        }
        catch (JsonException error)
        {
            Log.Warn($"获取失败，msg={error}");
            return null;
        }
    }

    /// <summary>Opens a level in place of the present one.</summary>
    protected void GoToLevel(int level)
    {
        if (session is { } present) Open(level, present.Loader, present.Messager);
    }

    private void Reopen() => GoToLevel(levelId);

    private void GoOn() => GoTo(session is null || isReady ? GAME_STATE.PLAYING : GAME_STATE.LOADING);

    private void GoTo(GAME_STATE next)
    {
        state = next;
        FollowState();
    }

    private void FollowState() =>
        session?.SetPaused(state is GAME_STATE.PAUSE or GAME_STATE.SUSPEND, isHidden: state == GAME_STATE.SUSPEND && HidesWhenSuspended);

    private sealed class Home : WorldSystem
    {
        public GameEntry? Game { get; set; }
    }

    /// <summary>What was opened from a world: it would stay on show when that ends, and could not be opened from any other.</summary>
    private sealed class Guests : WorldSystem
    {
        public HashSet<GameEntry> Games { get; } = [];

        protected override void OnClose()
        {
            foreach (var game in Games)
            {
                if (game.session is not { } session || session.Host != World) continue;
                session.FallSilent();
                game.Close();
                // It outlives its hosts, and would keep this one.
                game.lastSession = null;
            }
        }
    }
}
