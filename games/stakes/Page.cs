/*
 * Presents the stakes game to the client and plays it by itself in three ways. Win sets the known
 * fence of a level, Lazy draws one straight row and Lose sets nothing, and all three then let the
 * animals run. Place turns a column and row of a fence into a point of the meadow by the corners
 * that LocalMeshBuilder holds. Stars, hero and loss text are read from the game's world, so each
 * of them copes with a world or an animal that is gone.
 */
using DuziRuzIvadu;

namespace Client.Games;

internal sealed class StakesPage : GamePage
{
    /// <summary>A fence for each meadow: column and row of every stake, counted from the upper left corner.</summary>
    private static readonly string[] Fences =
    [
        "8,12 11,12 9,13 10,13", // The bridge
        "5,8 6,8 15,8 16,8 4,9 7,9 14,9 17,9", // Two gaps
        "4,0 5,1 5,2 5,3 0,4 5,4 1,5 2,5 3,5 4,5", // The road
        "5,10 6,10 7,10 8,10 9,10 10,10 11,10 12,10 4,11 13,11 4,12 13,12 4,13 13,13 4,14 13,14 5,15 6,15 7,15 8,15 9,15 10,15 11,15 12,15", // Lock them in
        "19,4 18,5 17,6 16,7 15,8 14,9 13,10 12,11 11,12 11,13 12,14 13,15 14,16 15,17 16,18 17,19 18,20 19,21", // One fold
        "4,0 4,1 4,2 4,3 4,4 4,5 4,6 4,7 4,8 4,9 4,10 4,11 4,12 4,13 4,14 4,15", // Leaves on the road
        "13,0 12,1 12,2 19,2 12,3 18,3 12,4 17,4 13,5 14,5 15,5 16,5 "
            + "7,13 7,14 7,15 7,16 7,17 7,18 7,19 7,20 8,13 9,13 10,13 11,13 8,20 9,20 10,20 11,20", // Not you
        "9,6 8,7 7,8 6,9 5,10 4,11 3,12 2,13 1,14 0,15 "
            + "12,6 13,7 13,8 14,9 14,10 15,11 15,12 16,13 17,14 18,15 19,16", // One raft
        "2,14 17,14 3,15 16,15 4,16 15,16 5,17 14,17 5,18 14,18 "
            + "5,19 14,19 5,20 14,20 4,21 15,21 3,22 15,22 3,23 14,23 4,24 13,24 5,25 12,25 6,26 11,26 7,27 10,27 8,28 9,28", // Two rivers
        "4,0 4,1 4,2 4,3 4,4 4,5 4,6 4,7 4,8 4,9 4,10 4,11 15,16 16,16 17,16 18,16 14,17 19,17 14,22 15,23", // Market day
    ];

    public override string Name => "stakes";

    public override string About => "a fence of stakes between sheep and wolves";

    public override Tile Tile => new("Forty Stakes", "fine wolf", "violet", "Think");

    public override GameEntry Game => DuziRuzIvaduEnter.Instance;

    public override int Levels => Fences.Length;

    public override string Cheer => "Bonk! The fence holds.";

    public override string[] Crew => ["sheep", "lamb", "wolf"];

    public override string Loser => "sheep";

    /// <summary>
    /// The plain text is for when there is no world or it is closed already. Only an open one can
    /// be asked why the sheep was lost.
    /// </summary>
    public override LossText Loss => Game.World is not { IsClosed: false } world ? new("Oh!", "", "") : Tell(world);

    /// <summary>Stakes that are left.</summary>
    public override int CountStars(float seconds)
    {
        // Count is the number of stakes set. Of 40, a fence of 24 leaves 16 and earns three stars,
        // 30 leaves 10 for two, and 36 leaves 4 for one. Without a control nothing counts as left,
        // which gives one star.
        var left = PreDataModel.Stakes - (Game.World?.Find<PlayerControl>() is { IsDestroyed: false } control ? control.Count : PreDataModel.Stakes);
        return left >= 14 ? 3 : left >= 6 ? 2 : 1;
    }

    /// <summary>
    /// After a win it is a sheep, after a loss a wolf. One that is destroyed gives null, so there
    /// is no hero to show.
    /// </summary>
    public override Transform? FindHero(World game, bool isWon) => isWon ? game.Find<Sheep>() is { IsDestroyed: false } sheep ? sheep.Transform : null
        : game.Find<Enemy>() is { IsDestroyed: false } wolf ? wolf.Transform : null;

    /// <summary>
    /// True after a loss, too, because the hero is then the wolf who got his meal.
    /// </summary>
    public override bool IsHeroGlad(bool isWon) => true;

    protected override void Win(GamePlayer player)
    {
        // Levels count from one, the fences from zero. In "8,12" the 8 is the column and the 12
        // the row. The whole fence has to stand before the animals run.
        foreach (var stake in Fences[Game.levelId - 1].Split(' '))
        {
            var place = stake.Split(',');
            player.Press(Place(player, int.Parse(place[0]), int.Parse(place[1])));
        }

        Run(player);
    }

    /// <summary>One straight row across the whole meadow, between them.</summary>
    protected override void Lazy(GamePlayer player)
    {
        // Wolves start on the far side, so the one with the smallest Z is closest to the sheep.
        // Both searches need at least one animal, or they throw.
        var wolves = player.World.FindAll<Enemy>().Min(wolf => wolf.Transform.Position.Z);
        var sheep = player.World.FindAll<Sheep>()
            .Max(one => one.Transform.Position.Z);
        // Halfway between them, moved to the nearest line of stakes. With steps of 0.4, a wolf at
        // 2 and a sheep at -1 give 0.5, which becomes 0.4. The first two levels have fixed rows
        // instead.
        var row = MathF.Round((wolves + sheep) / 2 / PreDataModel.GapZ) * PreDataModel.GapZ;
        if (Game.levelId <= 2) row = Game.levelId == 1 ? -1.2f : 1.6f;
        player.Drag(1.5f, player.PointOf(new Vector3(-3.6f, 0, row)), player.PointOf(new Vector3(4, 0, row)));
        Run(player);
    }

    /// <summary>No fence at all.</summary>
    protected override void Lose(GamePlayer player) => Run(player);

    private static void Run(GamePlayer player)
    {
        // Pressed only while nobody runs yet. The three seconds after it give the animals time to
        // move.
        if (!GamingModel.GameRun) player.Press("BtnGamePlay");
        player.Seconds(3);
    }

    private static Vector3 Place(GamePlayer player, int column, int row)
    {
        var meadow = player.Find<LocalMeshBuilder>();
        // The middle of a cell. Columns count up from the left edge, but rows count down from the
        // far one, so High is used for Z. With a left edge at -9.5 steps, column 8 lies at -1.
        return new(meadow.Low.X + (column + 0.5f) * PreDataModel.GapX, 0, meadow.High.Y - (row + 0.5f) * PreDataModel.GapZ);
    }

    private static LossText Tell(World world)
    {
        // GamingModel is read while the world is in use, so that the answer belongs to this game.
        // What befell the sheep comes first. Only without such a fate does it matter whether any
        // stake was set.
        using (world.Use())
            return GamingModel.SheepFate switch
            {
                Fate.Trapped => new("Plop!", "Sheep can't read signs: that was the pit.", "Lead her round it with a fence."),
                Fate.Stranded => new("Ahoy!", "She landed, and the hay is elsewhere.", "Leave the way from the raft open."),
                Fate.LockedOut => new("Locked in!", "And the hay is outside.", "Sheep need a way, too."),
                _ when world.Find<PlayerControl>() is { Count: 0 } => new("Munch!", "Nothing stood in his way.", "Drag a fence before you let them run."),
                _ => new("Munch!", "There was a gap, and he found it.", "Touching corners are closed."),
            };
    }
}
