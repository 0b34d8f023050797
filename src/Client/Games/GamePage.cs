using Kit;
using Zuz.Common;

namespace Client.Games;

/// <summary>
/// A small game as the client offers it: derive a class, and it is in the list, can be opened by name and is tested
/// through the whole contract. It stands in the game's own folder, beside its rules and levels.
/// </summary>
public abstract class GamePage : Page
{
    /// <summary>Seconds in which a game must have ended when its player is done.</summary>
    private const float LongestEnd = 30;

    /// <summary>So many has a player until it ends as he wants: where a rival, chance or a hair decides, nobody manages it each time.</summary>
    private const int Tries = 5;

    private static readonly Dictionary<int, string> SpareTexts = [];

    private Dictionary<string, Action<Stage>>? players;

    public sealed override string Group => "games";

    public abstract GameEntry Game { get; }

    /// <summary>How many levels there are.</summary>
    public abstract int Levels { get; }

    /// <summary>What everybody shouts after a win: a few words for what happened.</summary>
    public virtual string Cheer => "Victory!";

    /// <summary>What is said after a loss.</summary>
    public abstract LossText Loss { get; }

    /// <summary>Seconds in which one still sees how it ended, before the result covers it.</summary>
    public virtual float Farewell => 1.6f;

    /// <summary>The game itself shows a win and offers what comes next: whoever leaves it then is back at the client, with his reward.</summary>
    public virtual bool HasOwnResult => false;

    /// <summary>Who stands on the podium after a win, the winner first. People cheer, other toys hop.</summary>
    public virtual string[] Crew => ["captain", "medic", "pilot"];

    /// <summary>What all of them wear there, if the game was about a hat.</summary>
    public virtual SceneObject? FindHat(World game) => null;

    /// <summary>Who is sad after a loss.</summary>
    public virtual string Loser => Crew[0];

    /// <summary>
    /// Seconds of play that are good enough for three stars; twice as many are for two. Games that show a <see cref="GoalBar"/> are judged by that instead.
    /// </summary>
    public virtual float QuickWin => 40;

    /// <summary>1 to 3 for the game that was just won: earned in play, so that a better game is worth another try.</summary>
    /// <param name="seconds">How long it took.</param>
    public virtual int CountStars(float seconds) =>
        Game.World?.Find<GoalBar>() is { IsDestroyed: false } bar ? bar.Stars : seconds <= QuickWin ? 3 : seconds <= 2 * QuickWin ? 2 : 1;

    /// <summary>Whom the camera shows when a game ends; it is seen how he feels about it.</summary>
    public virtual Transform? FindHero(World game, bool isWon) => null;

    /// <summary>Whom one plays, or what everything turns on. One sees him well from the first second on.</summary>
    public virtual Transform? FindPlayed(World game) => FindHero(game, true);

    /// <summary>What else must be in sight: where he wants to go, or what he fears.</summary>
    public virtual Transform? FindGoal(World game) => null;

    /// <summary>What this game cannot keep of what a picture owes to its player, and why.</summary>
    public virtual Dictionary<PictureRule, string> Excuses => [];

    /// <summary>Somebody who has eaten the player is not sad about a loss.</summary>
    public virtual bool IsHeroGlad(bool isWon) => isWon;

    /// <summary>Whether one can leave the open game through a sign of its own. Most games have one.</summary>
    public virtual bool HasWayBack => Game.World is { } game && (game.Find<GameSigns>() != null || game.Find("Back") != null);

    /// <summary>An open game may still be loading: then there is nothing of it on the screen, or only a half.</summary>
    public bool IsSeen => Game.State() != GAME_STATE.LOADING && Game.World?.MainCamera is { IsDestroyed: false };

    public bool IsLeft => Game.State() == GAME_STATE.NONE;

    public static IEnumerable<GamePage> Games => All.OfType<GamePage>();

    public sealed override IReadOnlyDictionary<string, Action<Stage>> Players => players ??= FindPlayers();

    public sealed override void Build(World world, int level) => GameHost.Of(world).Open(this, level);

    /// <summary>Wins a level, at least the first one, as a person would: by what can be seen and touched.</summary>
    protected abstract void Win(GamePlayer player);

    /// <summary>Loses it.</summary>
    protected abstract void Lose(GamePlayer player);

    /// <summary>
    /// Plays all levels with one simple thought that is good enough for the first ones, but not for the last. Not every game has such a player.
    /// </summary>
    protected virtual void Lazy(GamePlayer player) { }

    /// <summary>For whoever opens a game without the client's scripts, which know its words in all languages.</summary>
    protected static void Say(int key, string text)
    {
        SpareTexts[key] = text;
        GameSchemeProxy.OnGetLang ??= (wanted, _, otherwise) => SpareTexts.GetValueOrDefault(wanted) ?? otherwise;
    }

    private Dictionary<string, Action<Stage>> FindPlayers()
    {
        var found = new Dictionary<string, Action<Stage>> { ["win"] = stage => Play(stage, Win, true), ["lose"] = stage => Play(stage, Lose, false) };
        var lazy = Lazy;
        if (lazy.Method.DeclaringType != typeof(GamePage)) found["lazy"] = stage => Play(stage, lazy, null);
        return found;
    }

    /// <param name="wins">How it must end; null for players to whom both can happen, or nothing.</param>
    private void Play(Stage stage, Action<GamePlayer> play, bool? wins)
    {
        var host = GameHost.Of(stage.World);
        for (var failures = 0; ; failures++)
        {
            stage.Until(() => Game.State() is GAME_STATE.PLAYING or GAME_STATE.NONE, 30, $"the start of {Name}");
            if (Game.State() == GAME_STATE.NONE) throw new InvalidOperationException($"{Name} could not be opened.");
            stage.Seconds(1 / 6f);
            play(new(stage, Game, failures));
            for (var left = LongestEnd; left > 0 && host.HasWon is null; left -= stage.FrameTime) stage.Frames();
            if (wins is null || host.HasWon == wins) return;
            if (host.HasWon is null || failures == Tries - 1) break;
            stage.Seconds(Farewell + 0.5f);
            host.Again();
        }

        throw new InvalidOperationException(host.HasWon is null
            ? $"{Name} was not {(wins.Value ? "won" : "lost")}: nothing ended it after the player was done."
            : $"{Name} was {(wins.Value ? "lost" : "won")} instead.");
    }
}

/// <summary>What the picture of a level owes to its player.</summary>
public enum PictureRule
{
    /// <summary>The hero is an eighth of it high.</summary>
    LargeHero,

    /// <summary>He and his goal are below the signs, and above the thumb.</summary>
    InSight,

    /// <summary>Nothing lies over or under the signs, and no sentence is cut off.</summary>
    FreeSigns,
}

/// <param name="Title">A word or two, never that one has failed.</param>
/// <param name="What">What happened.</param>
/// <param name="Tip">What to try next.</param>
public sealed record LossText(string Title, string What, string Tip);
