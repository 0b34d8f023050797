/*
 * Plays the rope game through a TestHost and checks what players, the level files and the host see
 * of it. A test opens its own host, and Play(level) hands back a player who presses, drags and
 * lets time pass. Results are read from the game's singletons, from host.Heard, which gathers what
 * the game told the host, or from a log. Presses count only once the game is playable, so tests
 * wait for isPlayable or let time pass first. Singletons and files on the disk outlive a single
 * step, so the order of steps within a test matters.
 */
using Client.Games;
using ZedovaVuvavuMiniGame;

namespace Tests.Games;

/// <summary>
/// Test classes of one collection don't run side by side. These need that, since they share static
/// singletons and files in the save folder.
/// </summary>
[Collection("client")]
public class UntangleTests
{
    /// <summary>
    /// Looks the instance up at each use, so it is the game that runs now and not one from before a
    /// new Play.
    /// </summary>
    private static ZedovaVuvavuGame Game => ZedovaVuvavuGame.instance!;

    /// <summary>Ropes lie as they were tied, to the last bit, until somebody moves them.</summary>
    [Fact]
    public void ALevelComesBackAsItWasSaved()
    {
        using var host = new TestHost(ZedovaVuvavuEnter.Instance);
        var player = host.Play(10);
        // Ropes must rest from the first moment. If they still had to settle, two calls of Write
        // on an untouched level would differ.
        Assert.All(ZedovaVuvavuGame.ropeManager.ropes.Values, rope => Assert.True(rope.simulatedRope.IsAsleep));
        var before = Write();
        player.Press("Way/edit");
        UntanglePage.Move(player, 0, 2);
        // What is saved must be at rest: a rope that still swings would have other positions in
        // the file than in the text written next.
        player.Until(() => ZedovaVuvavuGame.ropeManager.ropes.Values.All(rope => rope.simulatedRope.IsAsleep), 20, "the ropes to rest");
        var moved = Write();
        player.Press("Buttons/Save");
        player.Press("Buttons/Done");
        player.Seconds(0.2f);
        // Without this the test would also pass if the move had done nothing and level 10 had
        // simply come back. Below, 13 is the number under which the game goes on after saving.
        Assert.NotEqual(before, moved);
        Assert.Equal((13, moved), (BrenloGameUtilities.LevelCurrent, Write()));
        // Undoes the move before the restart, so that the saved state can only come back from the
        // save and not from what lies on the table.
        UntanglePage.Move(player, 2, 0);
        player.Press("Again");
        player.Seconds(0.2f);
        Assert.Equal((13, moved), (BrenloGameUtilities.LevelCurrent, Write()));

        // One whose file comes after another one was asked for stays away.
        using (player.World.Use())
            foreach (var level in new[] { 2, 13 }) ZedovaVuvavuGame.levelsManager.LoadLevel(level);
        host.Deliver();
        Assert.Equal(moved, Write());

        // A new hanger takes over the ropes, tangled as they are.
        ZedovaVuvavuGame.hangerManager.InstantiateNewHanger(0, new(0, 3.8f, 0));
        Assert.Equal(moved, Write());

        // The host has opened another one: it doesn't pay for this.
        using var world = host.World.Use();
        // For a level of one's own GameOver turns to EndOwn and returns before it sends
        // GAME_SUCCESS. So the host hears nothing, and the banner opens instead.
        Game.GameOver(true);
        player.Seconds(0.2f);
        Assert.Empty(host.Heard);
        Assert.True(MenuWellDone.instance!.isOpened);

        // A backup holds it: nobody writes over what nobody has read.
        var file = Path.Combine(LevelsManager._saveLevelDirectory, "Level13.json");
        // FileShare.None lets nobody else open the file, so reading fails. The caller gets a level
        // without ropes and no exception.
        using (File.Open(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None)) Assert.Empty(LevelsManager.instance!.LoadSaveLevel(13)._levelRope);
        // The file is free again by now, yet saving must still be refused, because the last
        // attempt to read it failed.
        Assert.False(LevelsManager.instance!.SaveCurMeshState(13, 5));
        File.Delete(file);

        // There is no room for a folder.
        Directory.Delete(LevelsManager._saveLevelDirectory, true);
        // A file now has the very name the folder needs, so the folder can't be made. Saving must
        // answer false and not throw.
        File.WriteAllText(Path.TrimEndingDirectorySeparator(LevelsManager._saveLevelDirectory), "");
        Assert.False(LevelsManager.instance!.SaveCurMeshState(14, 5));

        // One line for each rope, with its positions last, so that comparing two texts compares
        // whole levels. Call it only while the ropes are plugged in, since curPlugPlace is taken
        // as not null.
        static string Write() => string.Join('\n', ZedovaVuvavuGame.ropeManager.ropes.Values.Select(rope =>
            $"{rope.ID} {rope.colorID} {rope.curPlugPlace!.ID} {rope.IsLocking()} {rope.ExplosionCountdownCurrent} {string.Join(' ', rope.simulatedRope.Positions.ToArray())}"));
    }

    /// <summary>As when the game has more levels than on the day on which it was made. The host would wait for its end for ever.</summary>
    [Fact]
    public void ALevelOfOnesOwnHidesNoneOfTheHost()
    {
        using var host = new TestHost(ZedovaVuvavuEnter.Instance);
        // Saves a level of one's own under number 2, which the host has as well. Play(2) must then
        // take the host's: with IsOwn true, GameOver would never send a result.
        using (host.Play(1).World.Use()) Assert.True(ZedovaVuvavuGame.levelsManager.SaveCurMeshState(2, 5));
        host.Play(2);
        Assert.False(ZedovaVuvavuGame.levelsManager.IsOwn);
    }

    /// <summary>
    /// Each row pairs a level's text with a piece of the expected log entry. In the second one the
    /// rope wants place 3, but only place 0 exists; in the third both ropes have ID 1.
    /// </summary>
    [Theory]
    [InlineData("", "there are not so many ropes")]
    [InlineData("{\"_numberOfRope\":1,\"_levelRope\":[{\"pluggerID\":3}],\"_numberOfPlugPlace\":1,\"_levelPlugPlace\":[{\"ID\":0}]}",
        "a rope has no place of its own")]
    [InlineData("{\"_numberOfRope\":2,\"_levelRope\":[{\"ID\":1},{\"ID\":1,\"pluggerID\":1}],\"_numberOfPlugPlace\":2,\"_levelPlugPlace\":[{},{\"ID\":1}]}",
        "ropes have the wrong numbers")]
    [InlineData("{\"_numberOfRope\":1,\"_levelRope\":[{\"colorID\":9}],\"_numberOfPlugPlace\":1,\"_levelPlugPlace\":[{}]}", "there is no such colour")]
    [InlineData("{\"_numberOfRope\":", "can't be read")]
    public void ALevelThatMakesNoSenseIsEmpty(string file, string fault)
    {
        using var log = new LogProbe();
        using var host = new TestHost(ZedovaVuvavuEnter.Instance);
        host.Open();
        // Swaps only the level's text and takes the rest from the real assets, so that a fault can
        // come from nothing but the text.
        host.Deliver(path => path.EndsWith(".json") ? new TextAsset(file) : host.World.Assets.Get<EngineObject>(path));
        host.Stage.Frames(30);
        Assert.Empty(ZedovaVuvavuGame.ropeManager.ropes);
        Assert.Equal(file != "", log.Entries.Any(entry => entry.Text.Contains(fault)));
        // A level that can't be used is left empty, but the game itself goes on running and
        // doesn't end with an error.
        Assert.Equal(Kesh.GAME_STATE.PLAYING, ZedovaVuvavuEnter.Instance.State());
    }

    /// <summary>An empty yard would have no end.</summary>
    [Fact]
    public void TheHostHearsThatThereIsNoSuchLevel()
    {
        using var host = new TestHost(ZedovaVuvavuEnter.Instance);
        host.Open(99);
        // Null stands for a level that isn't there at all. Unlike a text that makes no sense, it
        // has to end in a "Close" to the host.
        host.Deliver(path => path.EndsWith(".json") ? null : host.World.Assets.Get<EngineObject>(path));
        host.Stage.Frames(1);
        Assert.Equal(["Close"], host.Heard);
    }

    /// <summary>Level 5 has a bomb on the yellow rope, which allows one move.</summary>
    [Theory]
    [InlineData("2>1", "Finish 0 False 0", LossCause.Bomb)]
    [InlineData("3>1 1>3 3>1 1>3 3>1", "Finish 0 False 0", LossCause.Steps)]
    [InlineData("4>1 1>3 2>4", "Finish 0 True 100", null)]
    public void StepsAndFusesRunOut(string moves, string end, LossCause? cause)
    {
        using var host = new TestHost(ZedovaVuvavuEnter.Instance);
        var player = host.Play(5);
        // Moves are written with places counted from 1, while Move counts from 0: "4>1" becomes
        // Move(player, 3, 0). Once the host has heard the end, the moves left over are dropped.
        foreach (var move in moves.Split(' '))
            if (host.Heard.Count == 0) UntanglePage.Move(player, move[0] - '1', move[2] - '1');
        player.Until(() => host.Heard.Count > 0, 5, "the end");
        // Waits on after the end, so that a second message would be caught: the list must hold
        // exactly one.
        player.Seconds(2);
        Assert.Equal([end], host.Heard);
        // The row that wins has no cause, so there is nothing to compare.
        if (cause is { } known) Assert.Equal(known, Game.Cause);
    }

    /// <summary>A tap alone only lifts it.</summary>
    [Fact]
    public void APlugCanAlsoBeDraggedToItsPlace()
    {
        using var host = new TestHost(ZedovaVuvavuEnter.Instance);
        var player = host.Play(5);
        player.Until(() => Game.isPlayable, 5);
        var plug = ZedovaVuvavuGame.ropeManager.GetRope(0).ropePlugger;
        var free = ZedovaVuvavuGame.plugPlacesManager.GetLeftOverPlugPlace()!;
        player.Press(plug.Transform);
        player.Seconds(0.3f);
        Assert.Equal(plug, Game.activeRopePlugger);
        // Pressing the lifted plug again puts it down, which leaves no plug active. The drag then
        // has to lift and plug in one go.
        player.Press(plug.Transform);
        player.Seconds(0.3f);
        Assert.Null(Game.activeRopePlugger);
        player.Drag(plug.Transform, free.Transform.Position);
        Assert.Equal((plug, null), (free.curRopePlugger, Game.activeRopePlugger));
    }

    /// <summary>
    /// The last step is used up but the loss isn't told yet, so isPlayable is false already. The
    /// pause keeps that in wasPlayable, and resuming gives it back. If resuming simply allowed
    /// play, one more move would slip in before the end.
    /// </summary>
    [Fact]
    public void APauseGivesNoMoreSteps()
    {
        using var host = new TestHost(ZedovaVuvavuEnter.Instance);
        var player = host.Play(5);
        player.Until(() => Game.isPlayable, 5);
        BrenloGameUtilities.NumberOfStepsCurrent = 1;
        player.Press(ZedovaVuvavuGame.ropeManager.GetRope(0).ropePlugger.Transform);
        player.Seconds(0.3f);
        player.Press(ZedovaVuvavuGame.plugPlacesManager.GetLeftOverPlugPlace()!.Transform);
        Assert.False(Game.isPlayable);
        ZedovaVuvavuEnter.Instance.Pause();
        ZedovaVuvavuEnter.Instance.Resume();
        Assert.False(Game.isPlayable);
        // The pause must not swallow the loss either: it still has to reach the host.
        player.Until(() => host.Heard.Count > 0, 5, "the end");
    }

    /// <summary>In level 4 blue must go to the first place. Two ropes are free, but the last step takes it elsewhere.</summary>
    [Fact]
    public void ClearInTheWrongPlaceIsNotEnough()
    {
        using var host = new TestHost(ZedovaVuvavuEnter.Instance);
        var player = host.Play(4);
        foreach (var (from, to) in new[] { (0, 1), (2, 0) }) UntanglePage.Move(player, from, to);
        BrenloGameUtilities.NumberOfStepsCurrent = 1;
        UntanglePage.Move(player, 4, 3);
        player.Until(() => host.Heard.Count > 0, 5, "the end");
        // The steps have run out too, but the player is told about the wrong place, as nothing is
        // tangled any more.
        Assert.Equal(("Finish 0 False 0", LossCause.WrongPlace), (host.Heard[0], Game.Cause));
    }

    /// <summary>
    /// While one plug is up, pressing another neither lifts it nor costs a step: the count stays at
    /// 4. Steps are paid for a move to another place, not for lifting.
    /// </summary>
    [Fact]
    public void OnlyOnePlugIsInTheAir()
    {
        using var host = new TestHost(ZedovaVuvavuEnter.Instance);
        var player = host.Play(3);
        player.Seconds(1);
        var first = ZedovaVuvavuGame.ropeManager.GetRope(0);
        var second = ZedovaVuvavuGame.ropeManager.GetRope(1);
        player.Press(first.ropePlugger.Transform);
        player.Press(second.ropePlugger.Transform);
        Assert.Equal((RopeState.unplugged, RopeState.plugged, 4), (first.curRodState, second.curRodState, BrenloGameUtilities.NumberOfStepsCurrent));

        // Back where it was costs nothing, even while it is still rising.
        player.Press(first.ropePlugger.Transform);
        player.Seconds(0.5f);
        Assert.Equal((RopeState.plugged, 4), (first.curRodState, BrenloGameUtilities.NumberOfStepsCurrent));
    }

    /// <summary>The plug hops when one lifts it, and its place still bounces and glows when a quick player puts it there.</summary>
    [Fact]
    public void APlugSitsInTheMiddleOfItsPlace()
    {
        using var host = new TestHost(ZedovaVuvavuEnter.Instance);
        var player = host.Play(3);
        player.Until(() => Game.isPlayable, 5);
        var plug = ZedovaVuvavuGame.ropeManager.GetRope(0).ropePlugger;
        var free = ZedovaVuvavuGame.plugPlacesManager.GetLeftOverPlugPlace()!;
        // Starts a hop right before the press, and the target is pressed with no pause in between.
        // So the animations overlap, and what one of them leaves behind would show up as a
        // distance below.
        plug.Hop();
        player.Press(plug.Transform);
        player.Press(free.Transform);
        player.Seconds(1);
        Assert.InRange(Vector3.Distance(free.pluggedPlace.Position, plug.Transform.Position), 0, 0.0001f);
        Assert.Equal(default, free.renderer.Values.Get("_EmissionColor"));
    }

    /// <summary>Then the next one can be lifted.</summary>
    [Fact]
    public void ANewRowInTheEditorPutsThePlugDown()
    {
        using var host = new TestHost(ZedovaVuvavuEnter.Instance);
        var player = host.Play(10);
        player.Press("Way/edit");
        var ropes = ZedovaVuvavuGame.ropeManager;
        player.Press(ropes.GetRope(0).ropePlugger.Transform);
        player.Seconds(0.3f);
        using var world = player.World.Use();
        // Takes out a row and puts a new one in while rope 0 is lifted. If its plug stayed active,
        // the press on rope 2 would be ignored.
        ropes.RemoveRope(1);
        ropes.AddRope(1, null, -1);
        player.Press(ropes.GetRope(2).ropePlugger.Transform);
        Assert.Equal(ropes.GetRope(2).ropePlugger, Game.activeRopePlugger);
    }

    /// <summary>
    /// Remove waits for a press on what shall go. Leaving the editor must end that wait, or the
    /// press on an empty place during play would take it away and leave fewer than 5.
    /// </summary>
    [Fact]
    public void NothingIsRemovedAfterTheEditorHasClosed()
    {
        using var host = new TestHost(ZedovaVuvavuEnter.Instance);
        var player = host.Play(10);
        player.Press("Way/edit");
        player.Press("Buttons/Remove");
        player.Press("Buttons/Done");
        host.Deliver();
        player.Until(() => Game.isPlayable, 5);
        var places = ZedovaVuvavuGame.plugPlacesManager;
        player.Press(places.GetLeftOverPlugPlace()!.Transform);
        Assert.Equal(5, places.plugPlaces.Count);
    }

    [Fact]
    public void WhatThePlayerChoosesIsKept()
    {
        using var host = new TestHost(ZedovaVuvavuEnter.Instance);
        using var world = host.World.Use();
        host.Play();
        var file = ZedovaVuvavuMiniGame.Preferences.GetSaveFilePath<AudioSettingData>();
        AudioManager.sfxVol = 0.3f;
        host.Play();
        Assert.Equal(0.3f, AudioManager.sfxVol);
        // One text is broken, the other can be read but has null where settings belong. Both must
        // lead back to the full volume of 1.
        foreach (var spoilt in (string[])["{ spoilt", "{\"sfxSettings\":null}"])
        {
            File.WriteAllText(file, spoilt);
            host.Play();
            Assert.Equal(1, AudioManager.sfxVol);
        }

        Assert.Equal("A secret", FileUtilities.LoadFileWithPassword(FileUtilities.SaveFileWithPassword("A secret", "secret", "open up"), "open up", true));
        // A wrong password gives null and no exception.
        Assert.Null(FileUtilities.LoadFileWithPassword("secret", "open"));
        FileUtilities.DeleteFile("secret");
        // Removes the spoilt settings, so that a later test doesn't start with them.
        File.Delete(file);
    }

    /// <summary>
    /// Short numbers keep at most two decimals: 1234567 becomes 1.23M. B is the largest unit, so
    /// 1e30 just gets a longer number before it. Negative ones are shortened as well, but get no
    /// points between their digits.
    /// </summary>
    [Theory]
    [InlineData(1500, "1.5K", "1.500")]
    [InlineData(999, "999", "999")]
    [InlineData(-2500000, "-2.5M", "-2500000")]
    [InlineData(1234567, "1.23M", "1.234.567")]
    [InlineData(7, "7", "7")]
    [InlineData(1e30, "1000000000000000000000B", "1.000.000.000.000.000.000.000.000.000.000")]
    public void LargeNumbersBecomeShort(double number, string shortly, string pointed) =>
        Assert.Equal((shortly, pointed), (number.ToKMB(), number.NumberFormatVN()));
}
