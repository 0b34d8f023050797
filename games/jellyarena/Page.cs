using JellyArena;

namespace Client.Games;

internal sealed class JellyArenaPage : GamePage
{
    private const float Pull = 80;

    private static readonly Vector2 Thumb = new(360, 230);

    public override string Name => "jellyarena";

    public override string About => "a jelly on the breakfast table eats whoever is smaller";

    public override Tile Tile => new("Breakfast Jelly", "blue jelly head", "candy", "Grow");

    public override GameEntry Game
    {
        get
        {
            var jelly = JellyArenaEnter.Instance;
            jelly.promptStr1 = "Slide to the yellow sugar";
            jelly.promptStr2 = "Level ";
            jelly.promptStr3 = "Eaten";
            jelly.promptStr4 = "Gulp! ";
            return jelly;
        }
    }

    public override int Levels => 10;

    public override string Cheer => "Burp! You are the biggest!";

    public override string[] Crew => ["blue jelly head", "cupcake", "ice cream"];

    public override string Loser => "blue jelly head";

    public override LossText Loss => Match switch
    {
        { Eater: { } eater } => new("Gulp!", $"{eater.PlayerName} had you for breakfast.", "Red numbers are too big. You are faster: turn early."),
        { mPlayer: { } player } match =>
            new("So close!", $"Somebody was bigger by {Math.Max(1, match.Roles.Max(role => role.TotalScore) - player.TotalScore)}.",
                "Whole jellies are worth more than sugar."),
        _ => new("So close!", "Somebody was bigger.", "Whole jellies are worth more than sugar."),
    };

    private WorldManager? Match => JellyArenaEnter.Instance.World is { IsClosed: false } world ? world.Find<WorldManager>() : null;

    public override Transform? FindPlayed(World game) => game.Find<WorldManager>() is { IsDestroyed: false, mPlayer: { } player } ? player.Transform : null;

    /// <summary>Whoever has eaten the player is looked at in his place.</summary>
    public override Transform? FindHero(World game, bool isWon) => FindPlayed(game) is { IsDestroyed: false } player ? player
        : game.Find<WorldManager>() is { IsDestroyed: false, Eater: { IsDestroyed: false } eater } ? eater.Transform : null;

    /// <summary>Who has eaten us is glad.</summary>
    public override bool IsHeroGlad(bool isWon) => isWon || Match is { Eater: not null };

    public override int CountStars(float seconds) => Match is { mPlayer: { } player } match && match.Roles.Where(role => role != player)
        .Select(role => role.TotalScore).DefaultIfEmpty().Max() is var next
        ? player.TotalScore >= 2 * next ? 3 : player.TotalScore >= next * 4 / 3 ? 2 : 1 : 1;

    /// <summary>Begins again when there is no hope: smaller than others shortly before the end, or as good as eaten.</summary>
    protected override void Win(GamePlayer player)
    {
        for (var tries = 10; tries > 0; tries--)
        {
            var course = Vector2.UnitY;
            var frame = 0;
            Play(player, (match, me) => frame++ % 6 == 0 ? course = Choose(match, me, course) : course, (match, me) => tries > 1
                && match.Roles.Any(other => !me.Beats(other) && (player.Find<InGameUI>().board.Remaining < 5 || IsCaught(other, me))));
            if (player.Find<WorldManager>().CurGameState == EGameState.Over) return;
            player.BeginAgain();
        }
    }

    /// <summary>By a mouth or a tail, in the next moment.</summary>
    private static bool IsCaught(RoleBehaviour other, RoleBehaviour me) =>
        Vector2.Distance(other.Place, me.Place) < other.EatRange + me.BodySize + 0.45f
        || other.CellList.Any(cell => Vector2.Distance(cell.Place, me.Place) < me.BodySize + 0.5f * other.Size + 0.45f);

    /// <summary>After smaller ones that are near, else to where much sugar lies, and never into the reach of a larger one.</summary>
    private static Vector2 Choose(WorldManager match, PlayerBehaviour me, Vector2 before)
    {
        const int Ways = 24;
        const float Step = 2.4f, Room = 3f;
        var best = 0f;
        var goal = -me.Place;
        foreach (var other in match.Roles)
            if (IsPrey(other) && Vector2.Distance(other.Place, me.Place) < 12)
                Weigh(other.Place + other.Velocity * 0.3f, 2 + other.TotalScore);
        foreach (var drop in match.EmptyDrops) Weigh(drop.Place, 1);
        foreach (var drop in match.RoleDrops) Weigh(drop.Place, 1 + drop.Score);
        goal = Vector2.Normalize(goal + new Vector2(0, 0.001f));

        var most = float.MinValue;
        var chosen = before;
        for (var i = 0; i < Ways; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Ways);
            var place = match.Map.Keep(me.Place + new Vector2(cos, sin) * Step, me.BodySize);
            var value = Vector2.Dot(place - me.Place, goal) + 0.3f * Vector2.Dot(new(cos, sin), Vector2.Normalize(before));
            foreach (var other in match.Roles)
                if (other != me && !IsPrey(other) && Vector2.Distance(place, other.Place + other.Velocity * 0.6f) - me.BodySize - other.Reach * 0.8f is var room
                    && room < Room) value -= (Room - room) * (Room - room) * 1f;
            if (value > most)
            {
                most = value;
                chosen = new(cos, sin);
            }
        }

        return chosen;

        // Whoever is as good as our size may have grown before we are there.
        bool IsPrey(RoleBehaviour other) => other.TotalScore + 1 < me.TotalScore;

        void Weigh(Vector2 place, float worth)
        {
            var distance = Vector2.Distance(place, me.Place);
            if (worth / (distance + 1.5f) > best && match.Map.IsWayFree(me.Place, place, 0.6f))
            {
                best = worth / (distance + 1.5f);
                goal = place - me.Place;
            }
        }
    }

    /// <summary>Always to the nearest drop, blind for everybody, and slow with its thumb.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var course = Vector2.UnitY;
        var frame = 0;
        Play(player, (match, me) =>
        {
            if (frame++ % 30 == 0 && match.EmptyDrops.Count > 0)
                course = match.EmptyDrops.MinBy(drop => Vector2.DistanceSquared(drop.Place, me.Place))!.Place - me.Place;
            return course;
        });
    }

    /// <summary>Into the arms of the largest one.</summary>
    protected override void Lose(GamePlayer player) => Play(player, (match, me) =>
        match.Roles.Where(role => role != me).MaxBy(role => role.TotalScore) is { } largest && !me.Beats(largest) ? largest.Place - me.Place : Vector2.Zero);

    private void Play(GamePlayer player, Func<WorldManager, PlayerBehaviour, Vector2> steer, Func<WorldManager, PlayerBehaviour, bool>? until = null)
    {
        var match = player.Find<WorldManager>();
        var held = 0;
        player.Follow(() =>
        {
            var way = held++ > 2 && match.mPlayer != null ? steer(match, match.mPlayer) : Vector2.Zero;
            return way == Vector2.Zero ? Thumb : Thumb + Vector2.Normalize(way) * Pull;
        }, () => Game.isEnd || match.CurGameState == EGameState.Over || match.mPlayer != null && until?.Invoke(match, match.mPlayer) == true, 120);
    }
}
