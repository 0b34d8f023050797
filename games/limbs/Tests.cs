/*
 * Checks the table reader, event manager and pool of the limb fight by themselves, then whole
 * levels played through TestHost. Most played tests wait until UIInputView has a Target, then drag
 * a ring to the enemy or disturb the level, and look at what is left. xunit builds the class anew
 * for each case, so each has a host of its own, disposed after it; LimbFightEnter.Instance is
 * static and shared, and classes of one collection do not run at the same time.
 */
using LimbFight;

namespace Tests.Games;

[Collection("client")]
public sealed class LimbsTests : IDisposable
{
    private readonly TestHost host = new(LimbFightEnter.Instance);

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Rows are joined by a slash, cells by a bar. The cases fix that \r\n ends a row while a lone
    /// \n stays in its cell, that blank lines and leading spaces go, that quotes may open in
    /// mid-cell and guard commas, and that a comma at the end gives an empty last cell. In
    /// "a,b\r\nc " the second row is not returned.
    /// </summary>
    [Theory]
    [InlineData("1,T,p", "1|T|p")]
    [InlineData("a,b\r\n\r\n  c,d\r\n", "a|b/c|d")]
    [InlineData("a,", "a|")]
    [InlineData("\"x,\"\"y\"\"\"", "x,\"y\"")]
    [InlineData("ab\"c,d\"e", "abc,de")]
    [InlineData("a,b\n", "a|b\n")]
    [InlineData("a,b\r\nc ", "a|b")]
    [InlineData("", "")]
    public void ATableIsReadCellByCell(string text, string cells) =>
        Assert.Equal(cells, string.Join('/', CSVReader.ParseCSV(text).Select(row => string.Join('|', row))));

    [Fact]
    public void AnEventEndsAtTheFirstWhoListensInAnotherShape()
    {
        var events = EventManagerBuilder.Build<int>();
        var heard = new List<string>();
        events.AddEventListener<int>(1, static _ => throw new InvalidOperationException("A script fails."));
        events.AddEventListener<int>(1, first);
        events.AddEventListener<int>(1, first);
        events.AddEventListener(1, () => heard.Add("none"));
        events.AddEventListener<int>(1, value => heard.Add("last"));
        // Five are added and 4 counted, as first is taken once. The failing listener does not stop
        // the others, first hears 5, and the one without a parameter ends the round before last.
        // Sent without a value, the event does not even reach none.
        events.DispatchEvent(1, 5);
        events.DispatchEvent(1);
        Assert.Equal(["first 5"], heard);
        Assert.Equal(4, events.GetEventListenerCount(1));

        void first(int value) => heard.Add($"first {value}");
    }

    [Fact]
    public void APoolLendsFirstWhatCameBackLast()
    {
        var made = 0;
        var gone = new List<string>();
        var pool = PoolBuilder.Build<string, DelegatePoolPolicy<string>>(new() { onCreateFunc = () => $"{++made}", onDestroyFunc = gone.Add });
        // Makes 1, 2 and 3. The last made is lent, given back and lent again; Free then destroys
        // those still lying there, 2 and 1, and leaves the lent 3 alone.
        pool.Resize(3);
        pool.Unspawn(pool.Spawn());
        Assert.Equal("3", pool.Spawn());
        pool.Free();
        Assert.Equal(["2", "1"], gone);
    }

    [Fact]
    public void TimeCreepsWhileItWaitsAndRunsAfterABlow()
    {
        var player = host.Play();
        var view = player.Find<UIInputView>();
        var film = player.Find<TimelinePlayer>();
        player.Until(() => view.Target != null, 5);
        player.Seconds(0.2f);
        var slow = film.Speed;
        player.Seconds(1);
        // The speed must have sunk further by at least 0.001 in that second, yet not to a
        // standstill.
        Assert.InRange(film.Speed, 0.01f, slow - 0.001f);

        var hand = player.PointOf(view.Rings[0].button);
        // 0.25 repeats the private Belly of UIInputView, so that the drag ends on the sight;
        // change both together.
        var belly = player.PointOf(view.Target!.GetIKPosition(Effector.Body) + new Vector3(0, 0.25f, 0));
        player.Drag(0.7f, hand, belly);
        Assert.Equal(1, film.Speed);
        Assert.Null(view.Target);
        Assert.Empty(host.Heard);
        player.Seconds(2);
        Assert.Null(host.Game.World!.Find<AudioController>());
    }

    [Fact]
    public void AFilmThatWasHiddenForAWhileGoesOn()
    {
        var player = host.Play();
        var view = player.Find<UIInputView>();
        player.Until(() => view.Target != null, 5);
        player.Drag(0.7f, player.PointOf(view.Rings[0].button), player.PointOf(view.Target!.GetIKPosition(Effector.Body) + new Vector3(0, 0.25f, 0)));
        var film = player.Find<TimelinePlayer>();
        var time = film.Time;
        // Of the 0.4 seconds that pass, the level is hidden for the first half and shown for the
        // second, so a film at speed 1 should gain about 0.2.
        foreach (var isShown in new[] { false, true })
        {
            host.Game.gameObj!.SetActive(isShown);
            player.Seconds(0.2f);
        }

        // Nobody waits for whoever was hit before.
        Assert.Null(view.Target);
        Assert.InRange(film.Time, time + 0.1f, time + 0.4f);
    }

    [Fact]
    public void NobodyWaitsForABlowAtSomebodyWhomAScriptTookAway()
    {
        var player = host.Play();
        var view = player.Find<UIInputView>();
        player.Until(() => view.Target != null, 5);
        view.Target!.Object.Destroy();
        player.Seconds(0.1f);
        Assert.Equal(1, player.Find<TimelinePlayer>().Speed);
    }

    [Fact]
    public void AFistThatWasHeldWhenTheLevelWasHiddenCanBeTakenAgain()
    {
        var player = host.Play();
        var view = player.Find<UIInputView>();
        player.Until(() => view.Target != null, 5);
        var ring = view.Rings[0].button;
        player.World.Input.PointerDown(player.PointOf(ring));
        // The finger is never lifted. First the ring is gone because it is held, then because the
        // level is hidden; LetGo, called by OnDisable, brings it back.
        foreach (var isShown in new[] { false, true })
        {
            player.Seconds(0.1f);
            Assert.False(ring.Object.IsActive);
            host.Game.gameObj!.SetActive(isShown);
        }

        Assert.True(ring.Object.IsActive);
    }

    /// <summary>His blow goes for head and belly, not for a hand that happens to hang in its way or for whoever leans forward.</summary>
    [Theory]
    [InlineData(2, 5)]
    [InlineData(5, 2.5f)]
    public void WhoeverThinksForHalfOfTheTimeStillHitsFirst(int level, float seconds)
    {
        var player = host.Play(level: level);
        var view = player.Find<UIInputView>();
        player.Until(() => view.Target != null, 5);
        // The wait comes before the blow, so the enemy has that long to strike first, and failed
        // tells whether he did.
        player.Seconds(seconds);
        var foot = view.Rings.First(ring => ring.ikName == Effector.LeftFoot).button;
        player.Drag(0.5f, player.PointOf(foot), player.PointOf(view.Target!.GetIKPosition(Effector.Body) + new Vector3(0, 0.25f, 0)));
        Assert.Null(view.Target);
        Assert.False(LimbFightRoot.myself!.failed);
    }

    /// <summary>A fist that is drawn again and again to one place stays there.</summary>
    [Fact]
    public void ALimbGoesWhereItIsDrawnAndGlidesBack()
    {
        var player = host.Play();
        player.Until(() => player.Find<UIInputView>().Target != null, 5);
        var limbs = player.Find<PlayerController>().ikCtrl;
        var start = limbs.GetIKPosition(Effector.LeftHand);
        var goal = limbs.GetIKPosition(Effector.LeftHand) + new Vector3(0.2f, -0.5f, 0);
        // 30 steps of 0.02 make 0.6 seconds. The goal is set anew before each, as repeated drags
        // do.
        for (var i = 0; i < 30; i++)
        {
            limbs.SetIKPosition(Effector.LeftHand, goal);
            player.Seconds(0.02f);
        }

        Assert.True(Vector3.Distance(goal, limbs.GetIKPosition(Effector.LeftHand)) < 0.03f);
        limbs.Recover(1);
        player.Seconds(0.3f);
        Assert.True(Vector3.Distance(start, limbs.GetIKPosition(Effector.LeftHand)) < 0.05f);
        Assert.Equal(default, limbs.GetIKPosition(Effector.LeftThigh));
    }

    [Fact]
    public void TwoRestartsInOneBreathBuildOneLevel()
    {
        var player = host.Play();
        var root = LimbFightEnter.Instance.root!;
        using (host.Game.World!.Use())
        {
            root.Reset();
            root.Reset();
        }

        // Both resets are asked for before anything is delivered. Single fails on no level as well
        // as on two.
        host.Deliver();
        player.Seconds(0.2f);
        Assert.Single(host.Game.World.FindAll<LevelController>());
    }

    [Fact]
    public void WhoeverIsGivenAnotherTryAtOnceCanPlayIt()
    {
        host.Play();
        host.TryAgainAtOnce();
        Assert.False(LimbFightEnter.Instance.root!.failed);
    }
}
