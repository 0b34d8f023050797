/*
 * Checks the tweens, sounds, saved cars and panels of the car park in a running game. The
 * constructor opens level 3 and waits until cars can be touched, and Dispose closes the host, so
 * each test has a game of its own. Steps that act on the game mostly go through Inside, which puts
 * its world in use; the stage then lets frames or seconds pass before the result is read. Nothing
 * moves between two calls on the stage.
 */
using Curbline;
using Curbline.Gourdle;
using Tween = Curbline.Gourdle.Tween;

namespace Tests.Games;

/// <summary>What stands under the car park: tweens, sounds, snapshots, coins.</summary>
[Collection("client")]
public sealed class CarParkCoreTests : IDisposable
{
    private readonly TestHost host = new(CurblineEnter.Instance);

    public CarParkCoreTests()
    {
        host.Open(3);
        host.Deliver();
        // UITouchHandler.OnCreate sets Enabled to false, so waiting for true means that the level
        // has got as far as letting cars be touched.
        host.Stage.Until(() => UITouchHandler.Enabled);
    }

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Ends the use of the world even when an assertion inside the action throws.
    /// </summary>
    private void Inside(Action action)
    {
        using (host.Game.World!.Use()) action();
    }

    [Fact]
    public void ACollectionEndsWithItsLastTweenAndEachReachesItsExactEnd()
    {
        var thing = host.Game.World!.Create("Thing");
        var ended = 0;
        var highest = 0f;
        Inside(() =>
        {
            Tween.BeginTweenCaseCollection();
            thing.Transform.DOMoveX(3, 0.2f).SetEasing(Curbline.Gourdle.Ease.Type.BackOut);
            thing.Transform.DOPushScale(2, 1.5f, 0.2f, 0.3f);
            var all = Tween.EndTweenCaseCollection();
            all.OnComplete(() => ended++);
            // Begun after the collection was ended, so it must neither be counted among the two
            // nor hold back OnComplete for its five seconds.
            thing.Transform.DOMoveY(1, 5);
            Assert.Equal(2, all.TweenCases.Count);
        });
        for (var i = 0; i < 20; i++)
        {
            host.Stage.Frames();
            highest = MathF.Max(highest, thing.Transform.Position.X);
        }

        // After 20 frames the move of 0.2 s is over, but the push of 0.2 + 0.3 s still runs, so
        // the collection has not ended. Twelve more frames take it past 0.5 s.
        Assert.Equal((0, 3f), (ended, thing.Transform.Position.X));
        // BackOut overshoots its goal before it settles, so the highest X lies above 3 although
        // the end is exactly 3.
        Assert.True(highest > 3);
        host.Stage.Frames(12);
        Assert.Equal((1, 1.5f), (ended, thing.Transform.LocalScale.X));
    }

    [Fact]
    public void AStoppedClockHoldsOnlyScaledTweensAndAKilledOneNeverEnds()
    {
        var heard = "";
        Inside(() =>
        {
            Tween.DelayedCall(0.1f, () => heard += "scaled ");
            Tween.DelayedCall(0.1f, () => heard += "real ", unscaledTime: true);
            Tween.DelayedCall(0.1f, () => heard += "killed ", unscaledTime: true).Kill();
            Tween.DelayedCall(9, () => heard += "completed ", unscaledTime: true).Complete();
            host.Game.World!.Clock.Scale = 0;
        });
        // Complete does not call back on the spot: the text is still empty here, and "completed"
        // comes with the next frames, long before its 9 s are over.
        Assert.Equal("", heard);
        host.Stage.Frames(10);
        Assert.Equal("completed real ", heard);
        host.Game.World!.Clock.Scale = 1;
        host.Stage.Frames(10);
        Assert.Equal("completed real scaled ", heard);
    }

    [Fact]
    public void MoreTweensThanExpectedAreCarriedOutWithOneWarning()
    {
        var ended = 0;
        var log = new LogProbe("[Tween]");
        // The probe is closed before a frame has passed, so the one warning has to come while the
        // tweens are being created.
        using (log)
            Inside(() =>
            {
                for (var i = 0; i < 301; i++) Tween.DelayedCall(0.1f, () => ended++);
            });
        host.Stage.Frames(10);
        Assert.Equal(301, ended);
        Assert.StartsWith("[Tween]: The amount of the tweens (update) was adjusted. Current size - 350.", Assert.Single(log.Texts));
    }

    [Fact]
    public void APreparedSoundKeepsItsSource() => Inside(() =>
    {
        var clip = AudioController.Sounds.hornLong;
        var prepared = AudioController.PlaySmartSound(clip, 0.5f)!;
        // The prepared sound is not playing yet, but its source counts as taken: six other sounds
        // must each get a different one.
        for (var i = 0; i < 6; i++) Assert.NotSame(prepared.source, AudioController.PlaySound(AudioController.Sounds.buttonSound));
        AudioController.SetVolume(0.8f);
        prepared.Play();
        // The volume was changed after the sound was prepared and still applies: 0.5 * 0.8 = 0.4.
        Assert.Equal((clip, 0.4f, true), (prepared.source.Sound, prepared.source.Volume, prepared.source.IsPlaying));

        var own = AudioController.GetCustomSource(false, AudioType.Sound);
        AudioController.ReleaseCustomSource(own);
        // A released source is handed out again instead of a new one being made.
        Assert.Same(own.source, AudioController.GetCustomSource(false, AudioType.Sound).source);
    });

    /// <summary>At every moment of its way out.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(25)]
    [InlineData(45)]
    public void SavedCarsGoOnWhereTheyWere(int frames)
    {
        var count = LevelObjectsSpawner.MovablesCount;
        Inside(() => LevelObjectsSpawner.GetCar(2).TryMove(new(0, -100)));
        host.Stage.Frames(frames);
        Inside(() =>
        {
            var places = LevelObjectsSpawner.Movables.Select(car => car.Position).ToArray();
            LevelObjectsSpawner.SaveCars();
            LevelObjectsSpawner.DisableMovables();
            LevelObjectsSpawner.RestoreCarsFromSave();
            Assert.Equal(places.Length, LevelObjectsSpawner.MovablesCount);
        });
        // No second swipe follows the restore, so a car saved on its way has to finish the drive
        // by itself to bring the count one below the start.
        host.Stage.Until(() => LevelObjectsSpawner.MovablesCount == count - 1);
    }

    [Fact]
    public void NoCarIsStillLeavingInTheNextLevel()
    {
        Inside(() => LevelObjectsSpawner.GetCar(2).TryMove(new(0, -100)));
        // The level is changed while the car is in the middle of leaving; its flag must not turn
        // up on a car of the next level.
        host.Stage.Until(() => LevelObjectsSpawner.GetCar(2).IsFinishing);
        Inside(() => GameController.NextLevel(withTransition: false));
        host.Stage.Seconds(1);
        Assert.DoesNotContain(LevelObjectsSpawner.Movables, car => car.IsFinishing);
    }

    [Fact]
    public void EveryCoinThatRainsIsCounted()
    {
        Inside(() =>
        {
            LevelController.DestroyLevel();
            LevelController.Environment.ShowWinPanel(LevelController.CurrentLevel, 7);
        });
        var panel = LevelController.Environment.EnvironmentWinPanel;
        Assert.False(panel.buttons.IsInteractive);
        // The buttons stay locked while the coins are being counted, so their release marks the
        // moment at which the sum must be complete.
        host.Stage.Until(() => panel.buttons.IsInteractive);
        Assert.Equal("+7", panel.coinsText.Content);
    }

    [Fact]
    public void AFloatingMessageGoesAwayUnlessAnotherOneFollows()
    {
        var template = new SceneObject("Message", typeof(Rectangle), typeof(CanvasGroup), typeof(Text), typeof(FloatingMessage));
        var message = template.Get<FloatingMessage>()!;
        var panel = template.Get<CanvasGroup>()!;
        message.panel = panel;
        message.text = template.Get<Text>()!;
        Inside(() => new FloatingMessageInitModule { canvas = template }.CreateComponent(host.Game.World!.FindAll<Initialiser>().Single()));
        // ShowMessage works on the message that the module put into the world, so the panel is
        // read from there and no longer from the template.
        panel = host.Game.World!.FindAll<FloatingMessage>().Single().panel;
        Assert.Equal(0, panel.Opacity);
        // A message lasts more than one second and less than two. The second one comes after one
        // second and starts the time anew; otherwise the panel would be gone at the second check.
        for (var i = 0; i < 2; i++)
        {
            Inside(() => FloatingMessage.ShowMessage("No more coins"));
            host.Stage.Seconds(1);
            Assert.Equal(1, panel.Opacity);
        }

        host.Stage.Seconds(1);
        Assert.Equal(0, panel.Opacity);
    }

    /// <summary>Also while cars must not be touched.</summary>
    [Fact]
    public void ATappedSignFallsAndStaysDown()
    {
        // Enabled only guards the cars: OnPointerUp looks for something to tap in the environment
        // layer whether it is set or not.
        UITouchHandler.Enabled = false;
        var sign = host.Game.World!.FindAll<BuildingSign>().Single();
        var seen = Curbline.CameraController.MainCamera.WorldToScreen(sign.Transform.Position + Vector3.UnitY * 2);
        for (var i = 0; i < 2; i++)
        {
            var touch = host.Stage.World.Device.Worlds;
            touch.PointerDown(new(seen.X, seen.Y));
            host.Stage.Frames(2);
            touch.PointerUp(new(seen.X, seen.Y));
            host.Stage.Seconds(1.2f);
            // The dot product is 1 for an upright sign and 0 for one lying flat; 0.2 allows about
            // 12 degrees above the ground. The second round shows that another tap does not raise
            // it.
            Assert.InRange(Vector3.Dot(sign.Transform.Find("Body")!.Up, Vector3.UnitY), 0, 0.2f);
        }
    }

    [Fact]
    public void TheNextLevelHasOnlyItsOwnCars()
    {
        Inside(() => UIController.GameUI.NextLevelButton());
        host.Stage.Seconds(1.5f);
        var cars = host.Game.World!.FindAll<MovableController>();
        // The cars are counted in the whole world and not in the spawner's list, so one left over
        // from the level before would be noticed.
        Assert.Equal((LevelController.CurrentLevel.MovableObjects.Count, 3), (cars.Count(), GameController.CurrentLevelId));
    }
}
