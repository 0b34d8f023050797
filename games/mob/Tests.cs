/*
 * Plays the mob game on a test host and checks what stands in its world or what the host has
 * heard. Tests that need known gates hand Start a level text of their own, which takes the place
 * of the real level file, and then look up gates, towers and crowd in the host's world. Where a
 * test changes the crowd or fires a trigger by hand, it does so while world.Use() is open, because
 * the crowd is reached through the static RunLevel.Instance.
 */
using Client.Games;
using zezoraridadadude.collision;
using zezoraridadadude.Level;
using zezoraridadadude.look;
using zezoraridadadude.other;
using zezoraridadadude.player;
using zezoraridadadude.Script.GameCore.Level;

namespace Tests.Games;

/// <summary>
/// xUnit runs the tests of one collection one after another. The game's entry and RunLevel are
/// reached through static Instance members, which hosts running side by side would share.
/// </summary>
[Collection("client")]
public class MobTests
{
    /// <summary>
    /// Start compares the requested path with this text exactly. Without a match the game would get
    /// its own levels, and the numbers expected below would not fit.
    /// </summary>
    private const string LevelFile = "divivezeri/mobages/data/json/levelconfig.json";

    /// <summary>Two pieces of track; the rows are the left, the middle and the right lane, and the track.</summary>
    private const string Example = """
        [{"Level": 1, "Track1": "AddYear/5", "Track2": "", "Bomb": "skeleton"}, {"Level": 1, "Track1": "", "Track2": "ChuiZi", "Bomb": "x/2"},
         {"Level": 1, "Track1": "SubYear/3", "Track2": "SpawnEnemy/6", "Bomb": ""}, {"Level": 1, "Track1": "NoGap", "Track2": "LeftGap", "Bomb": ""}]
        """;

    private static GamePage Page => GamePage.Games.First(page => page.Name == "mob");

    public static TheoryData<int> Tracks => [.. Enumerable.Range(1, Page.Levels)];

    /// <summary>
    /// Looked up anew at each use, since each host starts its own level. It needs a level that is
    /// already built, otherwise the access throws.
    /// </summary>
    private static Player Crowd => RunLevel.Instance!.MainPlayer!;

    [Theory, MemberData(nameof(Tracks))]
    public void EachTrackCanBeWonAndLost(int level) => Page.LetAllPlay(level);

    [Theory]
    [InlineData(3, Land.Volcanoes, "pirates")]
    [InlineData(4, Land.Fjord, "fjord")]
    [InlineData(9, Land.River, "jungle")]
    [InlineData(10, Land.Volcanoes, "pirates")]
    public void ALevelHasOneLandWithItsSong(int level, Land land, string song)
    {
        using var host = new TestHost(zezoraridadadudeEnter.Instance);
        host.Play(level);
        host.Stage.Frames(2);
        var world = host.Game.World!;
        Assert.All(world.FindAll<LandPart>(), part => Assert.Equal(land, part.Land));
        // One-shot sounds are filtered out by Loops. Single fails for two looping sources as well
        // as for none, so songs cannot overlap unnoticed.
        Assert.Equal(song, Assert.Single(world.FindAll<SoundSource>(), static source => source.Loops).Sound!.Name);
        Assert.Single(world.FindAll<Giant>());
    }

    [Fact]
    public void ATrackIsBuiltAsItsRowsSay()
    {
        using var host = Start(Example);
        var world = host.Game.World!;
        // Sorted by X so that the left lane comes first, whatever order FindAll gives.
        var gates = world.FindAll<CollisionDoor>().OrderBy(gate => gate.Transform.Position.X).ToArray();
        Assert.Equal([(DoorType.AddYear, 5), (DoorType.SubYear, 3)], gates.Select(gate => (gate.DoorType, gate.DeltaNum)));
        Assert.Equal(["+5 years", "-3 years"], gates.Select(gate => gate.text.Text));
        Assert.True(gates[0].Friend == gates[1] && gates[1].Friend == gates[0]);
        // A piece is 27.16247 long and counting starts at -20, so the first piece stands at
        // 7.16247 and the second at 34.32494.
        Assert.Equal(27.16247f - 20, gates[0].Transform.Position.Z, 0.001f);
        Assert.Equal(6, world.Find<CrowdPoint>()!.EnemyNum);
        Assert.Equal(2 * 27.16247f - 20, world.Find("ChiZiRoot")!.Transform.Position.Z, 0.001f);
        // The end lies half a piece behind the second one: 34.32494 + 13.58124 = 47.90618. The
        // bomb and both last gates share it.
        var end = 2 * 27.16247f - 20 + 27.16247f / 2;
        Assert.Equal(end, world.Find<BombLevel>()!.Transform.Position.Z, 0.001f);
        var last = world.FindAll<ChangeGameMode>().OrderBy(gate => gate.Transform.Position.X).ToArray();
        Assert.Equal([true, false], last.Select(gate => gate.bGameOver));
        Assert.All(last, gate => Assert.Equal(end, gate.Transform.Position.Z, 0.001f));
    }

    [Theory, InlineData("English", "+4", "-3 years"), InlineData("ChineseSimplified", "+4个", "-3年")]
    public void GatesSpeakThePlayersLanguage(string language, string people, string years)
    {
        // Only the left gate is exchanged, so one run shows a gate for people beside one for
        // years.
        using var host = Start(Example.Replace("AddYear/5", "AddPeople/4"), language);
        Assert.Equal([people, years], host.Game.World!.FindAll<CollisionDoor>().OrderBy(gate => gate.Transform.Position.X).Select(gate => gate.text.Text));
    }

    [Theory]
    [InlineData("[]")]
    [InlineData("{")]
    [InlineData("""[{"Track1": "AddYear"}, {"Track1": ""}, {"Track1": ""}, {"a": 1, "b": 1, "Track1": "NoGap"}]""")]
    public void ALevelThatCannotBeBuiltIsLostAtOnce(string file)
    {
        using var host = Start(file);
        // Start has run three frames by now, and the loss must be the only thing heard.
        Assert.Equal(["Finish False 0"], host.Heard);
    }

    [Theory]
    [InlineData(DoorType.AddPeople, 4, 7, 10)]
    [InlineData(DoorType.SubPeople, 2, 1, 10)]
    [InlineData(DoorType.SubDay, 365, 3, 9)]
    [InlineData(DoorType.AddWeek, 52, 3, 11)]
    [InlineData(DoorType.AddMonth, 24, 3, 12)]
    [InlineData(DoorType.SubYear, 10, 3, 0)]
    public void AGateWorksOnceAndItsFriendNotAnyMore(DoorType kind, int number, int people, float years)
    {
        using var host = Start(Example);
        using var _ = host.Game.World!.Use();
        // A fixed age makes the expected years plain: 365 days or 12 months count as one year, and
        // so do 52 weeks, which is why 10 becomes 11.
        Crowd.Years = 10;
        var gate = host.Game.World.FindAll<CollisionDoor>()[0];
        var friend = gate.Friend!;
        gate.Init(kind, number);
        // The triggers are called directly, without physics. Only the first call may count: a
        // crowd of 3 at AddPeople 4 becomes 7, where a second pass would make it 11, and the
        // friend would change the years.
        foreach (var door in new[] { gate, gate, friend }) ((ITriggerHooks)door).OnTriggerEnter(Crowd.Get<Collider>()!);
        Assert.Equal((people, years), (Crowd.BeLedActors.Count, MathF.Round(Crowd.Years, 3)));
    }

    [Theory]
    [InlineData(DoorType.SubPeople, 3, true)]
    [InlineData(DoorType.SubPeople, 2, false)]
    [InlineData(DoorType.SubYear, 1, true)]
    [InlineData(DoorType.AddYear, 600, false)]
    public void ABombSitsOnGatesThatEndItAll(DoorType kind, int number, bool ends)
    {
        using var host = Start(Example);
        var top = host.Game.World!.Find<GateTop>()!;
        top.Door.Init(kind, number);
        // The bomb is not set by Init but while the game runs, so it needs some time. With 3
        // people, SubPeople 3 leaves nobody and shows it, while SubPeople 2 leaves one.
        host.Stage.Seconds(0.5f);
        Assert.Equal(ends, top.Bomb.IsSelfActive);
    }

    /// <summary>Nobody has to fire once more.</summary>
    [Fact]
    public void TheLastTowerWinsAlsoWhenNobodyIsLeftToSeeIt()
    {
        using var host = Start(Example);
        host.Stage.Seconds(0.2f);
        var world = host.Game.World!;
        using (world.Use())
        {
            RunLevel.Instance!.LevelStart();
            // Of the two last gates this is the one that does not end the game, so the towers come
            // after it.
            var gate = world.FindAll<ChangeGameMode>().First(static gate => !gate.bGameOver);
            Crowd.HuaGui.Transform.Position = gate.Transform.Position with { X = 0 };
            Crowd.Transform.Position = gate.Transform.Position;
            ((ITriggerHooks)gate).OnTriggerEnter(Crowd.Get<Collider>()!);
        }

        host.Stage.Seconds(1.5f);
        using (world.Use())
            foreach (var tower in world.FindAll<EnemyHome>())
            {
                tower.EnemyNum = 1;
                // SpawnActor's result is not used here; the newcomer is found as the only actor
                // that was not there before. Each one is put right onto a tower with one enemy
                // left, so both sides are used up together.
                var before = world.FindAll<zezoraridadadude.actor.ActorBase>();
                Crowd.SpawnActor();
                world.FindAll<zezoraridadadude.actor.ActorBase>().Except(before).Single().Transform.Position = tower.Transform.Position;
            }

        host.Stage.Seconds(1);
        Assert.Empty(world.FindAll<EnemyHome>());
        Assert.Equal(["Finish True 0"], host.Heard);
    }

    private static TestHost Start(string file, string language = "English")
    {
        var host = new TestHost(zezoraridadadudeEnter.Instance);
        // The language is set before Open, so that the texts of the gates are made in it.
        host.World.Device.Language = language;
        host.Open();
        // Only the level file is replaced; other paths are answered from the host's own assets.
        // The caller owns the returned host and disposes it.
        host.Deliver(path => path == LevelFile ? new TextAsset(file) { Name = "levels" } : host.World.Assets.Get<EngineObject>(path));
        host.Stage.Frames(3);
        return host;
    }
}
