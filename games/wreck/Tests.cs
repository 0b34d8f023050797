/*
 * Checks the line parser by itself, and the game by playing it through a test host. Many tests
 * begin with Land, which flies the hook into a building and returns once the pulling stage has run
 * for a moment. They then hold a finger at one fixed point until a condition is met, and read the
 * state of hook, pieces, signs or host. Limits such as 1.15 or the four idle seconds come from
 * HookController, so a change there can move what is expected here.
 */
using Client.Games;
using RopeWrecker;

namespace Tests.Games;

/// <summary>
/// Tests in one collection do not run side by side, which matters because many here use the same
/// RopeWreckerEnter.Instance.
/// </summary>
[Collection("client")]
public class WreckTests
{
    /// <summary>
    /// The fields are joined with a bar, so "|" stands for two empty ones. A quote that is still
    /// open at the end of the line puts a line end into its field, hence the one after "open".
    /// </summary>
    [Theory]
    [InlineData("a,b", "a|b")]
    [InlineData("a,", "a|")]
    [InlineData("", "|")]
    [InlineData("\"a\"\"b\",c", "a\"b|c")]
    [InlineData("\"a,b\"", "a,b")]
    [InlineData("\"open", "open\r\n")]
    [InlineData("a,\"", "a|")]
    [InlineData("\"a\"\"", "a\"")]
    public void LinesFallApartAtCommas(string line, string fields) => Assert.Equal(fields, string.Join('|', CSVManager.ParseLine(line)));

    /// <summary>
    /// The quote after a is followed by b, which is neither a separator nor a second quote, so the
    /// parser throws.
    /// </summary>
    [Fact]
    public void ALoneQuoteInsideOfQuotesIsAnError() => Assert.Throws<FormatException>(() => CSVManager.ParseLine("\"a\"b\",c"));

    /// <summary>Those that are hit wait their turn, once each; and a piece goes when most of its neighbours have gone.</summary>
    [Fact]
    public void PiecesBreakOneAfterTheOther()
    {
        using var host = new TestHost(RopeWreckerEnter.Instance);
        var player = Land(host, 1);
        var building = player.Find<BuilderBroken>();
        Assert.Equal(28, building.fragmentNumber);
        // With four neighbours, "most" means three: the piece must stand after the first and
        // second and be gone after the third.
        var corner = building.Object.GetAllBelow<Debris>().First(piece => piece.nearList.Count == 4);
        foreach (var near in corner.nearList[..3])
        {
            var before = building.builder.completeNumber;
            near.Break(default);
            near.Break(default);
            // No frame has run since the two calls, so nothing may have been counted yet; Break
            // only puts the piece in line.
            Assert.Equal(before, building.builder.completeNumber);
            player.Seconds(0.1f);
            // Counts the neighbours that have really gone, not the turns of the loop, in case one
            // went without being hit.
            Assert.Equal(corner.nearList.Count(piece => piece.hadBreak) > 2, corner.hadBreak);
        }

        // Had the second Break counted as well, the number would be above that of the broken
        // pieces. The search starts at the root, so pieces that have left the building are found
        // too.
        Assert.Equal(building.Object.Root.GetAllBelow<Debris>().Count(piece => piece.hadBreak), building.builder.completeNumber);
    }

    [Fact]
    public void ChipsHaveTheColoursOfTheirPiece()
    {
        using var host = new TestHost(RopeWreckerEnter.Instance);
        var player = Land(host, 1);
        var piece = player.Find<BuilderBroken>().Object.GetAllBelow<Debris>().First();
        piece.CompleteBreak();
        var paint = piece.Get<MeshRenderer>()!.Mesh!.Colors.Select(static paint => Color.Unpack(paint).Fade(1)).ToHashSet();
        var chips = player.Find<VintryObjectPool>().Object.GetAllBelow<Emitter>().ToArray();
        // Assert.All passes on an empty list, so without this line a break with no chips would go
        // unnoticed.
        Assert.NotEmpty(chips);
        Assert.All(chips, emitter => Assert.Contains(emitter.Color.Pick(0, player.World.Dice), paint));
    }

    /// <summary>Pulling makes the rope shorter until it is as tight as it can be, and tears only after two seconds.</summary>
    [Fact]
    public void TheRopeGetsTightBeforeItTears()
    {
        using var host = new TestHost(RopeWreckerEnter.Instance);
        var player = Land(host, 1);
        var hook = player.Find<HookController>();
        var builder = player.Find<Builder>();
        var game = player.Find<GameManager>();
        var most = 0f;
        player.Follow(() => new(360, 640), () =>
        {
            most = MathF.Max(most, hook.GetTheStretchOfTheRope());
            // Pull leaves before it breaks anything while dragTime is not above startBreakTime.
            if (game.dragTime < game.startBreakTime) Assert.Equal(0, builder.completeNumber);
            return builder.completeNumber > 0;
        });
        // Tearing needs more than 1.15, and Pull stops winding at 1.18; the rest up to 1.25 is
        // room for overshoot.
        Assert.InRange(most, 1.15f, 1.25f);
        Assert.True(hook.OnBuild);
        // ChangeRopeLength never goes below one metre: a rope of 12 would come to -88 and is set
        // to 1.
        hook.ChangeRopeLength(-100);
        Assert.Equal(1, hook.ropeActor.Length, 0.001f);
    }

    [Fact]
    public void TheTruckTurnsItsWheelsWhileItPulls()
    {
        using var host = new TestHost(RopeWreckerEnter.Instance);
        var player = Land(host, 1);
        var wheels = player.Find<CarController>().carriageWheel;
        Assert.Equal(4, wheels.Count);
        // ConvertAll reads the rotations at once. A lazy Select would read them after the press
        // and find no difference.
        var before = wheels.ConvertAll(static wheel => wheel.LocalRotation);
        player.Press(new Vector2(360, 640));
        Assert.All(wheels.Zip(before), static wheel => Assert.NotEqual(wheel.Second, wheel.First.LocalRotation));
    }

    /// <summary>Who still holds from the flight pulls at once, and has not yet read how.</summary>
    [Fact]
    public void WhoLetsGoTooSoonReadsHowToPull()
    {
        using var host = new TestHost(RopeWreckerEnter.Instance);
        var player = Land(host, 1);
        var hint = player.Find<UIManager>().HintMouseDownToDrag;
        // The hint must first go while the finger holds; only then does its return after letting
        // go prove anything.
        player.Follow(() => new(360, 640), () => !hint.IsActive, 1);
        player.Seconds(0.2f);
        Assert.True(hint.IsActive);
    }

    /// <summary>It bends to the truck while the rope is tight, and stands upright again when nobody pulls.</summary>
    [Fact]
    public void ABuildingGivesWayBeforeItBreaks()
    {
        using var host = new TestHost(RopeWreckerEnter.Instance);
        var player = Land(host, 1);
        var building = player.Find<BuilderBroken>();
        var game = player.Find<GameManager>();
        // Stopping at nine tenths of startBreakTime keeps the pull short of tearing, so the lean
        // is seen alone and the count below stays 0.
        player.Follow(() => new(360, 640), () => game.dragTime > 0.9f * game.startBreakTime);
        // Up.Y is the cosine of the lean, so this allows about 4.4 to 9.9 degrees.
        Assert.InRange(building.Transform.Up.Y, 0.985f, 0.997f);
        player.Seconds(1.5f);
        Assert.Equal(1, building.Transform.Up.Y, 0.0001f);
        Assert.Equal(0, building.builder.completeNumber);
    }

    /// <summary>Who hooks its front in place of flying over it or round it pulls in vain, and hears so soon.</summary>
    [Theory, InlineData(2), InlineData(10)]
    public void SomeHousesOnlyFallByARopeThatLiesOnThem(int level)
    {
        using var host = new TestHost(RopeWreckerEnter.Instance);
        var player = Land(host, level);
        var builder = player.Find<Builder>();
        // Once the stretch reaches 1.15, a held piece whose weakness is not Anything no longer
        // resets the idle time, and four seconds later the game is lost. The limit of 12 lies
        // below LongestPull, so the fifteen seconds cannot be what ends it.
        player.Follow(() => new(360, 640), () => host.Heard.Count > 0, 12);
        Assert.Equal(["Finish False 51"], host.Heard);
        Assert.Equal(0, builder.completeNumber);
    }

    /// <summary>The strong ground floor gives one piece, and the hook comes with it.</summary>
    [Fact]
    public void WhoLetsGoOfATornHookHearsItToo()
    {
        using var host = new TestHost(RopeWreckerEnter.Instance);
        var player = Land(host, 5);
        var held = player.Find<HookController>();
        player.Follow(() => new(360, 640), () => held.buildDebris != null && held.buildDebris.Object.Get<Debris>() is { hadBreak: true }, 12);
        // After letting go dragTime stands still, but OnUpdate still calls EndIfIdle because the
        // held piece has broken. Each further piece that goes sets idle back to 0: if the last
        // went after one second, the end would come at about five.
        player.Seconds(8);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    /// <summary>The gate comes down right where they stood.</summary>
    [Fact]
    public void NothingFallsOnThoseWhoWatch()
    {
        var page = GamePage.Games.First(static page => page.Name == "wreck");
        using var stage = page.Open(3);
        page.Players["win"](stage);
        var pieces = page.Game.World!.FindAll<Debris>().Where(static piece => piece.hadBreak).ToArray();
        // Both loops below would pass with no pieces at all, so some must have broken first.
        Assert.NotEmpty(pieces);
        // The middle of a piece is set down to height 0, so one that lies high in a heap still
        // counts as near.
        Assert.All(page.Game.World!.FindAll<Onlooker>(), one =>
            Assert.All(pieces, piece => Assert.True(Vector3.Distance(one.Transform.Position, piece.Middle with { Y = 0 }) > 1.5f)));
        page.Game.Close();
    }

    /// <summary>One that shows both its forms would break before anybody pulls.</summary>
    [Fact]
    public void ABuildingIsWholeAtFirstHoweverItWasLeft()
    {
        using var host = new TestHost(RopeWreckerEnter.Instance);
        host.Open();
        // Changes the group of buildings on its way to the game, before a level is copied from it;
        // other assets pass as they are. Init must then hide the broken form again.
        host.Deliver(path =>
        {
            var asset = host.World.Assets.Get<EngineObject>(path);
            if (asset is not SceneObject group || group.Get<Levels>() is not { } levels) return asset;
            foreach (var level in levels.allLevel) level.Get<LevelBehaviour>()!.Build_Debris.SetActive(true);
            return group;
        });
        host.Stage.Frames(5);
        var building = host.Game.World!.Find<LevelBehaviour>()!;
        Assert.Equal((true, false), (building.Build_Full.IsActive, building.Build_Debris.IsActive));
    }

    [Fact]
    public void WithoutRopeTheHookFalls()
    {
        using var host = new TestHost(RopeWreckerEnter.Instance);
        var player = host.Play(7);
        player.Press(new Vector2(360, 640));
        player.Until(() => player.Find<GameManager>().currentGameState == GameState.MoveHooking, 5, "the flight");
        var hook = player.Find<HookController>();
        var height = hook.Transform.Position.Y;
        // Steering uses up two metres of overLength a second, so ten metres last five seconds.
        // Then the hook drops, and its landing ends the flight.
        player.Follow(() => new(360, 640), () => player.Find<GameManager>().currentGameState != GameState.MoveHooking, 15);
        Assert.Equal(0, hook.overLength);
        Assert.True(hook.Transform.Position.Y < height - 2);
    }

    /// <summary>
    /// Starts the level with a press, steers at a fixed point until the flight is over, and waits
    /// for the pulling stage.
    /// </summary>
    private static GamePlayer Land(TestHost host, int level)
    {
        var player = host.Play(level);
        player.Press(new Vector2(360, 640));
        player.Until(() => player.Find<GameManager>().currentGameState == GameState.MoveHooking, 5, "the flight");
        player.Follow(() => new(360, 640), () => player.Find<GameManager>().currentGameState != GameState.MoveHooking);
        player.Until(() => player.Find<GameManager>().currentGameState == GameState.MoveCar, 5, "the pull");
        // Gives OnUpdate time to run Hold, which sets buildDebris and OnBuild if a piece is in
        // reach.
        player.Seconds(0.2f);
        return player;
    }
}
