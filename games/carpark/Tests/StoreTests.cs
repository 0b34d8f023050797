/*
 * Checks the store of the car park game: paying for a surprise, keeping what was bought, showing
 * skins at once, and the look and movement of its pages. Most tests call Open, which starts a
 * level and returns a host and a player; the player presses and waits, and the tests read coins
 * and products through static controllers. Those calls need the game's world to be current, hence
 * the World.Use() around them or for the rest of a test. A surprise costs 500 coins, and many of
 * the amounts below follow from that. The tests of saving work on StoreData.dat in the device's
 * persistent folder.
 */
using Client.Games;
using Curbline;
using Curbline.Gourdle;
using Kit;

namespace Tests.Games;

[Collection("client")]
public class CarParkStoreTests
{
    [Fact]
    public void ASurpriseIsPaidOnceAndOwnedAtOnce()
    {
        using var host = Open(out var player);
        // Enough for two surprises, so that the second press could really be paid for: 1200 - 500
        // = 700 shows that only one was.
        using (host.Game.World!.Use()) GameController.CoinsCount = 1200;
        player.Press("Shop");
        player.Seconds(1);
        player.Press("Surprise");
        player.Press("Surprise");
        using (host.Game.World.Use())
        {
            Assert.Equal(700, GameController.CoinsCount);
            // IDs 1 to 9 are locked in a new game, as WithoutCoinsNothingIsSold shows, so an
            // unlocked one among them must have been bought. Other products are unlocked from the
            // start and would spoil the count.
            Assert.Single(StoreController.Database.Products, product => product.ID is > 0 and < 10 && product.IsUnlocked());
        }

        // The store cannot be left while it shows what it was.
        player.Press("Close store");
        player.Seconds(1);
        Assert.True(player.Find<StoreUIController>().StoreCanvas.Enabled);
        // By now more than seven seconds have passed since the purchase, enough for the reveal to
        // end and the close button to work again.
        player.Seconds(6);
        player.Press("Close store");
        player.Seconds(1);
        Assert.False(player.Find<StoreUIController>().StoreCanvas.Enabled);
    }

    [Fact]
    public void WhatWasEarnedAndBoughtInAnotherWindowCounts()
    {
        using var host = Open(out var player);
        player.Press("Shop");
        player.Seconds(1);
        var folders = host.World.Device.Folders;
        // A second world on the same folders plays the part of the other window. It ends before
        // the purchase, and the first world has to take in what it left on disk.
        using (new World(new(folders)).Use())
        {
            var file = Path.Combine(folders.Persistent, "StoreData.dat");
            var bought = RecordFile.Read<StoreSaveData>(file)!;
            bought.unlockedProductsIds.AddRange([1, 2]);
            RecordFile.Write(file, bought);
            var purse = World.Current.Device.Preferences;
            purse.Add("settings_CoinsCountID", 600);
            purse.Save();
        }

        // The purse now holds 600 and two products are owned elsewhere. The purchase must build on
        // both: 600 - 500 leaves 100 coins, and 2 + 1 gives three products. With its old state the
        // first window would have had too few coins.
        player.Press("Surprise");
        using var _ = host.Game.World!.Use();
        Assert.Equal(100, GameController.CoinsCount);
        Assert.Equal(3, StoreController.Database.Products.Count(product => product.ID is > 0 and < 10 && product.IsUnlocked()));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void WhoeverLooksAtOtherGoodsMeanwhileStillGetsTheSurprise(bool ofAnotherKind)
    {
        using var log = new LogProbe();
        using var host = Open(out var player);
        using (host.Game.World!.Use()) GameController.CoinsCount = 500;
        player.Press("Shop");
        player.Seconds(1);
        player.Press("Surprise");
        player.Seconds(0.5f);
        var store = player.Find<StoreUIController>();
        // Half a second after the purchase the reveal still runs. The view is changed either by
        // another tab or by a swipe to the next page.
        using (host.Game.World.Use())
            if (ofAnotherKind) store.OnTabPressed(StoreProductType.EnvironmentSkin);
        if (!ofAnotherKind) player.Drag(0.2f, new Vector2(560, 400), new Vector2(160, 400));
        player.Seconds(7);
        using var _ = host.Game.World.Use();
        // The surprise has been put on although the player looked elsewhere.
        Assert.NotEqual(0, StoreController.SelectedCharacterSkinId);
        // The preview has to follow the tab that is open now, which need not be the one the
        // surprise belongs to.
        Assert.Same(StoreController.GetSelectedProduct(store.CurrentProductType).PreviewSprite, store.PreviewImage.Sprite);
        Assert.DoesNotContain(log.Entries, entry => entry.Kind >= LogKind.Error);
    }

    /// <summary>In the first level a hand shows one car, and only that one may drive.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(3, false)]
    public void CarsBoughtMeanwhileTakeThePlacesOfTheOldOnes(int level, bool isTaught)
    {
        using var host = Open(out var player, level);
        player.Seconds(2);
        using var _ = host.Game.World!.Use();
        GameController.CoinsCount = 500;
        // With one car gone, the places left are fewer than the level lists. A purchase that set
        // up the level's cars anew would bring the missing one back, and the comparison of places
        // would fail.
        LevelObjectsSpawner.RemoveCar(LevelObjectsSpawner.Movables[^1]);
        var old = LevelObjectsSpawner.GetCar(0);
        var places = LevelObjectsSpawner.Movables.Select(car => car.Position).ToArray();
        player.Press("Shop");
        player.Seconds(1);
        player.Press("Surprise");
        player.Seconds(9);
        player.Press("Close store");
        player.Seconds(1);
        // The variable still refers to the old car, so this asks the car's own operator, which
        // counts a destroyed object as null. Assert.Null would look only at the reference and
        // fail.
        Assert.True(old == null);
        Assert.Equal(places, LevelObjectsSpawner.Movables.Select(car => car.Position));
        Assert.All(LevelObjectsSpawner.Movables, car => Assert.True(car.Object.IsActive));
        // Level 1 must keep its single car that may drive; in level 3 all the new cars may.
        Assert.Equal(isTaught ? 1 : places.Length, LevelObjectsSpawner.Movables.Count(car => car.IsInteractable));
    }

    [Fact]
    public void CarsBoughtWhileALevelBeginsAgainDoNotStandInTheWay()
    {
        using var host = Open(out var player, 3);
        player.Seconds(1);
        using var _ = host.Game.World!.Use();
        host.Game.Reset();
        // The purchase falls into the middle of the restart, while cars are being taken away and
        // set up.
        player.Seconds(0.3f);
        Assert.True(StoreController.TryToBuyProduct(StoreController.Database.GetRandomLockedProduct(StoreProductType.CharacterSkin)!));
        player.Seconds(3);
        // Cars left over from either the restart or the change of skin would make this number
        // larger than the level's list.
        Assert.Equal(LevelController.CurrentLevel.MovableObjects.Count, player.World.FindAll<MovableController>().Length);
    }

    /// <summary>Bought or taken from those that one has, a skin is there at once, and the way off the lot still is one.</summary>
    [Theory]
    [InlineData(StoreProductType.CharacterSkin)]
    [InlineData(StoreProductType.EnvironmentSkin)]
    public void WhatOneChoosesIsSeenAtOnce(StoreProductType type)
    {
        var page = GamePage.Games.First(page => page.Name == "carpark");
        // The page is built into an outer world, as on a real screen, and runs the game in a world
        // of its own. The outer world has to be among the device's worlds, or the stage's steps
        // would not reach it.
        var screen = new World();
        screen.Device.Worlds.Add(screen);
        using var stage = new Stage(screen, screen.Device.Worlds.Step);
        using (screen.Use()) page.Build(screen, 3);
        stage.Seconds(3);
        var world = page.Game.World!;
        using var _ = world.Use();
        var old = StoreController.GetSelectedProduct(type);
        var bought = StoreController.Database.GetRandomLockedProduct(type)!;
        Assert.True(StoreController.TryToBuyProduct(bought));
        // Buying alone must put the skin on; no tile has been tapped yet.
        Check(bought);
        // A tile made by hand with the few parts it needs, set before Init is called. One image
        // serves as both product and outline.
        var tile = world.Create("Tile", null, typeof(StoreItemUI)).Get<StoreItemUI>()!;
        tile.productImage = tile.Object.Add<Image>();
        tile.outlineImage = tile.Object.Get<Image>()!;
        tile.questionMarkObject = world.Create("Mark");
        tile.Init(old, false);
        tile.OnClick();
        // Tapping a tile that is already owned must change back to the old skin at once.
        Check(old);
        // It throws when the level is lost.
        page.Players["win"](stage);
        page.Game.Close();

        void Check(StoreProduct skin)
        {
            stage.Seconds(0.1f);
            if (skin is EnvironmentSkinProduct place)
            {
                // The free one leads from place to place.
                var shown = place.IsDefault ? LevelController.CurrentLevel.place! : place;
                // An instance carries its prefab's name with "(Clone)" after it, which tells which
                // place stands there.
                Assert.Equal($"{shown.SkinPrefab.Name}(Clone)", LevelController.Environment.Object.Name);
            }

            // The first car of the database stands for the others. Its pool must now hand out the
            // prefab that the chosen skin has for the same index.
            var car = GameController.LevelDatabase.movableObjects[0];
            if (skin is CarSkinProduct cars) Assert.Same(cars.GetMovableObject(car.index), LevelPoolHandler.GetMovablePool(car).SinglePoolPrefab);
        }
    }

    [Fact]
    public void AllGoodsHaveTheirPlacesInTheFirstPicture()
    {
        using var host = Open(out var player);
        using (host.Game.World!.Use()) StoreUIController.OpenStore();
        // One single step, so the tiles have to be laid out in the very frame in which the store
        // opens.
        host.World.Device.Worlds.Step(1);
        var goods = player.World.FindAll<StoreItemUI>();
        // Tiles that were not laid out yet would share a position, and fewer distinct positions
        // than tiles would remain.
        Assert.Equal(goods.Length, goods.Select(item => item.Transform.Position).Distinct().Count());
        // Keeps the comparison above from passing with no tiles at all.
        Assert.True(goods.Length > 2);
    }

    [Fact]
    public void ASwipeShowsMoreAndATapBesideTheStoreClosesIt()
    {
        using var host = Open(out var player);
        player.Press("Shop");
        player.Seconds(1);
        var store = player.Find<StoreUIController>();
        var screen = player.World.Device.ScreenSize;
        Assert.DoesNotContain(Seen(), item => item.ProductRef is CommingSoonProduct);
        // A quick drag of 400 to the left turns to the next page.
        player.Drag(0.2f, new Vector2(560, 400), new Vector2(160, 400));
        player.Seconds(0.5f);
        Assert.Contains(Seen(), item => item.ProductRef is CommingSoonProduct);
        // This tap lands on the store itself and must leave it open; the later one, at 240, lies
        // beside it.
        player.Press(new Vector2(360, screen.Y - 1100));
        player.Seconds(1);
        Assert.True(store.StoreCanvas.Enabled);
        player.Press(new Vector2(600, screen.Y - 240));
        player.Seconds(1);
        Assert.False(store.StoreCanvas.Enabled);

        // Tiles of other pages exist too but lie to the left or right of the screen, so the
        // sideways place alone decides.
        IEnumerable<StoreItemUI> Seen() =>
            player.World.FindAll<StoreItemUI>().Where(item => player.PointOf(item.Transform) is { X: > 0 } place && place.X < screen.X);
    }

    /// <summary>The shop and the settings are somewhere else.</summary>
    [Theory, InlineData("Traffic light"), InlineData("Building sign"), InlineData("Arrow sign")]
    public void WhatStandsBesideTheLotCanBeTapped(string prop)
    {
        using var host = Open(out var player);
        player.Seconds(2);
        var figure = player.Find(prop).Object.Get<Engine.Animator>()!;
        var before = figure.StateName;
        // The prop's position is at its foot, so the tap is aimed 1.6 higher, at its body.
        player.Press(player.PointOf(player.Find(prop).Position + 1.6f * Vector3.UnitY));
        player.Seconds(0.2f);
        Assert.NotEqual(before, figure.StateName);
    }

    [Fact]
    public void TheCircleTakesItsNewColourOnceTheOldSkinIsGone()
    {
        using var host = Open(out var player);
        player.Press("Shop");
        player.Seconds(1.5f);
        var store = player.Find<StoreUIController>();
        // Kept to find a product with another background; with an equal colour the last check
        // could not tell whether a change took place.
        var before = store.StoreBackground.Color;
        using (host.Game.World!.Use())
            store.ChangePreview(StoreController.Database.Products.First(product => product.ID is > 0 and < 10 && product.StoreBackgroundColor != before));
        player.Seconds(0.1f);
        // After 0.1 seconds the picture is partly faded and the circle must still have its old
        // colour. By 0.5 seconds the new picture is fully there, and the colour with it.
        Assert.InRange(store.PreviewImage.Opacity, 0.1f, 0.9f);
        Assert.Equal(before, store.StoreBackground.Color);
        player.Seconds(0.4f);
        Assert.Equal(1, store.PreviewImage.Opacity);
        Assert.NotEqual(before, store.StoreBackground.Color);
    }

    [Fact]
    public void TheCoinsOfTheStorePopUpAndShrinkAwayInTwoSteps()
    {
        using var host = Open(out var player);
        using (host.Game.World!.Use()) StoreUIController.OpenStore();
        var coins = player.Find<StoreUIController>().CoinsPanelTransform;
        player.Seconds(0.15f);
        // Catches the scale in the middle of its movement; a second later it must have come to
        // rest at 1, compared to three decimals.
        Assert.InRange(coins.LocalScale.X, 0.3f, 0.45f);
        player.Seconds(1);
        Assert.Equal(1, coins.LocalScale.X, 3);
    }

    [Fact]
    public void FreeCoinsThatAreSpentAtOnceAreNotShownAnyMore()
    {
        using var host = Open(out var player);
        using var _ = host.Game.World!.Use();
        GameController.CoinsCount = 400;
        player.Press("Shop");
        player.Seconds(1);
        player.Press("Free coins");
        // 400 coins and the gift of 100 make exactly the price. The surprise is bought in the
        // moment the purse reaches 500, while the display may still be counting up.
        host.Stage.Until(() => GameController.CoinsCount == 500);
        player.Press("Surprise");
        player.Seconds(1);
        // Purse and display must both say 0: a count that went on after the purchase would leave
        // an old amount on the screen.
        Assert.Equal((0, "0"), (GameController.CoinsCount, player.Find<StoreUIController>().CoinsAmountText.Content));
    }

    [Fact]
    public void WithoutCoinsNothingIsSold()
    {
        using var host = Open(out var player);
        player.Press("Shop");
        player.Seconds(1);
        player.Press("Surprise");
        player.Seconds(1);
        using var _ = host.Game.World!.Use();
        Assert.DoesNotContain(StoreController.Database.Products, product => product.ID is > 0 and < 10 && product.IsUnlocked());
    }

    /// <summary>As while a backup holds the list of what was bought. The coins were gone at the next opening, and what they had bought, too.</summary>
    [Fact]
    public void NobodyPaysForWhatCannotBeKept()
    {
        using var host = new TestHost(CurblineEnter.Instance);
        // The first run makes the file that is opened below, and closing the game lets go of it.
        host.Play();
        host.Game.Close();
        GamePlayer player;
        // The file is held only while the game starts and is free again before the purchase. What
        // counts is that the game could not read its list at the start, so it must refuse the sale
        // and leave the 500 coins alone.
        using (File.Open(Path.Combine(host.World.Device.Folders.Persistent, "StoreData.dat"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            player = host.Play();
        player.Seconds(1);
        using (host.Game.World!.Use()) GameController.CoinsCount = 500;
        player.Press("Shop");
        player.Seconds(1);
        player.Press("Surprise");
        using var _ = host.Game.World!.Use();
        Assert.Equal(500, GameController.CoinsCount);
    }

    /// <summary>There may be room again when the game is closed. What stands in the way of the list is as good as a full disk.</summary>
    [Fact]
    public void OneBuysAlsoWhileTheDiskIsFull()
    {
        using var host = new TestHost(CurblineEnter.Instance);
        var player = host.Play();
        player.Seconds(1);
        var obstacle = Path.Combine(host.World.Device.Folders.Persistent, "StoreData.dat.lock");
        // A directory cannot be made where a file of that name exists, so the file goes first.
        // With the directory there, the game cannot open its lock file, and writing the list
        // fails.
        File.Delete(obstacle);
        Directory.CreateDirectory(obstacle);
        using (host.Game.World!.Use()) GameController.CoinsCount = 500;
        player.Press("Shop");
        player.Seconds(1);
        player.Press("Surprise");
        // The obstacle goes before the game closes, so the list can be written then.
        Directory.Delete(obstacle);
        host.Game.Close();
        using var _ = host.Play().World.Use();
        // The next run finds the coins spent and three products: the two that are unlocked from
        // the start and the one bought.
        Assert.Equal((0, 3), (GameController.CoinsCount, StoreController.Database.Products.Count(product => product.IsUnlocked())));
    }

    [Theory]
    [InlineData(499, false)]
    [InlineData(500, true)]
    public void TheShopStirsWhenThereIsEnoughForASurprise(int coins, bool stirs)
    {
        using var host = Open(out var player);
        using (host.Game.World!.Use()) GameController.CoinsCount = coins;
        var button = host.Game.World.Find("Shop")!.Transform;
        var moved = false;
        // 600 frames of 1/60 second are ten seconds. Each frame is looked at and any tilt is
        // remembered, since a swinging button also passes through 0 and a single look could miss
        // it.
        for (var frame = 0; frame < 600; frame++)
        {
            player.Seconds(1 / 60f);
            moved |= button.LocalEuler.Z != 0;
        }

        Assert.Equal(stirs, moved);
    }

    /// <summary>
    /// Opens a level, lets 1.5 seconds pass for its beginning and returns a host that the caller
    /// must dispose. The game's world is not made current here; a test does that itself before it
    /// uses static controllers.
    /// </summary>
    private static TestHost Open(out GamePlayer player, int level = 1)
    {
        var host = new TestHost(CurblineEnter.Instance);
        host.Open(level);
        host.Deliver();
        host.Stage.Seconds(1.5f);
        player = new(host.Stage, host.Game);
        return host;
    }
}
