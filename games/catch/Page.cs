namespace Client.Games;

internal sealed class CatchPage : GamePage
{
    public override string Name => "catch";

    public override string About => "a basket for all that falls";

    public override Tile Tile => new("Catch", "basket", "orange", "Tumble");

    public override GameEntry Game => Catch.Instance;

    public override int Levels => 10;

    public override string Cheer => "Nice catch!";

    public override LossText Loss => Game.World?.Find("Bombed") != null
        ? new("Boom!", "That was a bomb.", "Step aside: bombs have a red shadow.")
        : Game.World?.Find("Mixed up") != null
        ? new("Mixed up!", "That was not what came next.", "The row above shows what is wanted.")
        : new("Splat!", "That one fell past the basket.", "Look at the shadows: they show where to stand.");

    public override string[] Crew => ["girl", "farmer", "chicken"];

    /// <summary>One for each heart that is left.</summary>
    public override int CountStars(float seconds) => Enumerable.Range(1, 3).Count(i => IsBright($"Heart {i}"));

    public override Transform? FindHero(World game, bool isWon) =>
        game.Find("Catcher") is { IsDestroyed: false } catcher ? catcher.Transform.Find("Toy") : null;

    /// <summary>Goes to where the next good thing comes down, and lets whatever else is in the way fall first.</summary>
    protected override void Win(GamePlayer player) => player.Follow(() => PassBy(player, NextOne(player)), () => IsBright("Caught 5") || Game.isEnd);

    /// <summary>Looks up late, and runs below whatever is lowest then.</summary>
    protected override void Lazy(GamePlayer player) => player.Follow(
        () => FallingIn(player, static part => part.Transform.Position.Y < -1.9f) is var next && next != null ? player.PointOf(next.Position with { Y = -4 })
            : new(360, 300), () => IsBright("Caught 5") || CountStars(0) == 0);

    /// <summary>Keeps away from it.</summary>
    protected override void Lose(GamePlayer player) =>
        player.Follow(() => NextOne(player) is var next ? next with { X = next.X < 360 ? 660 : 60 } : default, () => CountStars(0) == 0);

    private bool IsBright(string picture) => Game.World?.Find(picture) is { } found && found.Get<Image>()!.Color == Color.White;

    private Vector2 NextOne(GamePlayer player)
    {
        var next = FallingIn(player, IsGood);
        return player.PointOf(new Vector3(next == null ? 0 : Landing(next), -4, 0));
    }

    /// <summary>Its shadow tells; before it falls there is none.</summary>
    private static float Landing(Transform thing) => (thing.Find("Shadow") is { Position.Y: > -10 } shadow ? shadow : thing).Position.X;

    /// <summary>Stops beside what is not wanted and about to come down on the way.</summary>
    private Vector2 PassBy(GamePlayer player, Vector2 goal)
    {
        const float rim = -2.8f, soon = 1.8f, room = 1.4f, edge = 3.5f;
        var bad = FallingIn(player, part => !IsGood(part) && part.Transform.Position.Y > rim - 0.4f);
        if (bad == null || bad.Position.Y > rim + soon) return goal;
        var here = player.Find("Catcher").Position.X;
        var there = Landing(bad);
        // Beside the edge there is only one side.
        var side = MathF.Abs(there) > edge - room ? -MathF.Sign(there) : here < there ? -1 : 1;
        var stop = player.PointOf(new Vector3(there + side * room, -4, 0));
        var wanted = goal.X;
        return goal with { X = side < 0 ? MathF.Min(wanted, stop.X) : MathF.Max(wanted, stop.X) };
    }

    private bool IsGood(GameLuaBehaviour part) => part.Name == "Thing(Clone)" && IsWanted(part.Transform.Find("Toy")![0].Name);

    /// <summary>The lowest of those that are on their way.</summary>
    private static Transform? FallingIn(GamePlayer player, Predicate<GameLuaBehaviour> wanted) =>
        player.World.FindAll<GameLuaBehaviour>().Where(part => part.Name is "Thing(Clone)" or "Bomb(Clone)" && part.isUpdate && wanted(part))
            .Select(static part => part.Transform).MinBy(static place => place.Position.Y);

    /// <summary>Where the row above shows different things, they are wanted in that order.</summary>
    private bool IsWanted(string toy)
    {
        var row = Enumerable.Range(1, 5).Select(i => Game.World!.Find($"Caught {i}")!).ToList();
        var isOrdered = row.Select(slot => slot.Transform[0].Name).Distinct().Count() > 1;
        return !isOrdered || row.Find(static slot => slot.Get<Image>()!.Color != Color.White) is { } next && next.Transform[0].Name == toy;
    }
}
