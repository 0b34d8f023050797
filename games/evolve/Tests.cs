/*
 * Plays the game in a TestHost and checks its rules from outside. Most tests let Begin wait for
 * the hatching and clear the things away, then set levels and place rivals or things by hand. They
 * let time pass with Seconds or Until, and read either the state of the objects or what the host
 * has heard about the end of the game. Distances matter: rivals one unit away are meant to meet
 * the player, those 20 or 40 away are not.
 */
using Client.Games;
using GrowArena;

namespace Tests.Games;

/// <summary>
/// xUnit does not run tests of one collection side by side, which matters here because they share
/// GrowArenaEnter.Instance.
/// </summary>
[Collection("client")]
public class EvolveTests
{
    /// <summary>
    /// The cases stand on both sides of the thresholds 10 and 40. The level is reached in one jump,
    /// so the last two also show that stages can be skipped.
    /// </summary>
    [Theory]
    [InlineData(9, 0)]
    [InlineData(10, 1)]
    [InlineData(39, 2)]
    [InlineData(40, 3)]
    public void EachThresholdBringsTheNextShapeAndNoneIsLostAgain(int level, int shape)
    {
        using var host = new TestHost(GrowArenaEnter.Instance);
        var me = Begin(host).Find<Player>();
        me.LevelUp(level - me.level);
        Assert.Equal((shape, shape + 1), (me.preState, me.damage));
        // Down to 1 and no further, since below 1 the player dies. curState falls with it, while
        // preState and damage must stay.
        me.LevelUp(1 - me.level);
        Assert.Equal((shape, shape + 1), (me.preState, me.damage));
    }

    /// <summary>
    /// Equal levels count for the player: 5 against 5 leaves him with 10, while against 6 he is
    /// eaten.
    /// </summary>
    [Theory]
    [InlineData(5, 5, true)]
    [InlineData(5, 6, false)]
    public void WhoeverIsLargerSwallowsTheOtherWithAllHeHas(int mine, int his, bool isMine)
    {
        using var host = new TestHost(GrowArenaEnter.Instance);
        var player = Begin(host);
        var me = player.Find<Player>();
        var items = player.Find<ItemManager>();
        using (player.World.Use())
        {
            me.LevelUp(mine - me.level);
            items.CreateEnemy(his, false).Transform.Position = me.Transform.Position + new Vector3(1, 0, 0);
        }

        // Time enough for the swallowing to end, since the levels are handed over only then.
        player.Seconds(1.5f);
        Assert.Equal(!isMine, me.isDead);
        if (isMine) Assert.Equal(mine + his, me.level);
        // Eating an ordinary rival ends nothing, so the host hears of a lost game only.
        Assert.Equal(isMine ? [] : ["Finish False 51"], host.Heard);
    }

    /// <summary>Who bites into a rock swallows nobody meanwhile, but is no less good to eat.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ABiteIntoARockSavesNobodyButTheOther(bool isMine)
    {
        using var host = new TestHost(GrowArenaEnter.Instance);
        var player = Begin(host);
        var me = player.Find<Player>();
        var items = player.Find<ItemManager>();
        Enemy other;
        using (player.World.Use())
        {
            // Larger than the player in both cases, so only the rival can do the eating. If the
            // player bites he is swallowed; if the rival bites, both live on.
            other = items.CreateEnemy(me.level + 50, false);
            // Far enough apart that they do not meet before the bite has begun.
            other.Transform.Position = me.Transform.Position + new Vector3(isMine ? -20 : 20, 0, 0);
            Creature biter = isMine ? me : other;
            var rock = player.World.Instantiate(items.list_Attack[0]);
            // The rival stands on the +X side and comes towards the player, so its rock lies on
            // the -X side of it.
            rock.Transform.Position = biter.Transform.Position + (isMine ? me.Transform.Forward : -Vector3.UnitX) * 1.3f;
            rock.SetActive(true);
        }

        player.Until(() => isMine ? me.isAttack : other.isAttack, 5);
        // Only now are they brought together, and looked at after 0.1 seconds, while the bite
        // should still be going on.
        other.Transform.Position = me.Transform.Position + new Vector3(1, 0, 0);
        player.Seconds(0.1f);
        Assert.Equal(isMine, me.isDead);
    }

    [Theory]
    [InlineData(20, 20, true)]
    [InlineData(19, 20, false)]
    public void InTheDuelTheLargerOneWinsAndTheBossIsNeverEatenBefore(int mine, int his, bool isMine)
    {
        using var host = new TestHost(GrowArenaEnter.Instance);
        var player = Begin(host);
        var me = player.Find<Player>();
        Enemy boss;
        using (player.World.Use())
        {
            // A much larger player with the boss within reach: an ordinary rival would be
            // swallowed here, but the boss has to start the duel instead.
            me.LevelUp(200);
            boss = player.Find<ItemManager>().CreateEnemy(0, true);
            boss.Transform.Position = me.Transform.Position + new Vector3(1, 0, 0);
        }

        player.Until(() => player.Find<PageGame>().isFinal, 5);
        Assert.False(boss.isDead);
        using (player.World.Use())
        {
            // Set only once the duel is on, so that these levels decide it and not those that led
            // to it.
            me.LevelUp(mine - me.level);
            boss.level = his;
        }

        // Nobody presses anything, so the duel has to end by itself. 20 against 20 is won, because
        // FinalFightOver gives only a smaller player to the boss.
        player.Until(() => host.Heard.Count > 0, 12);
        Assert.Equal([$"Finish {isMine} 51"], host.Heard);
    }

    [Fact]
    public void TheBossAlsoComesWhenAScriptHasTakenTheLastRivalAway()
    {
        using var host = new TestHost(GrowArenaEnter.Instance);
        var player = Begin(host);
        var items = player.Find<ItemManager>();
        // No more rivals are due, so the one made below is the last.
        player.Find<LevelData>().spawnTime = [];
        items.isFinalEnemy = true;
        using (player.World.Use()) items.CreateEnemy(1, false);
        // Destroyed directly, without BeEat: the boss must not depend on somebody having been
        // eaten.
        foreach (var rival in items.enemyList) rival.Object.Destroy();
        player.Until(() => items.enemyList.Exists(static enemy => enemy.isBoss), 1);
    }

    [Fact]
    public void TheMeadowIsUnderTheFeetOnAnyWay()
    {
        using var host = new TestHost(GrowArenaEnter.Instance);
        var player = Begin(host);
        var me = player.Find<Player>();
        var meadow = player.Find<ItemPlaneManager>();
        // Over a border and back, diagonally, and in jumps of several tiles.
        foreach (var (x, y) in new[] { (1, 0), (0, 0), (1, 1), (4, -3), (4, -2), (-6, 5) })
        {
            me.Transform.Position = new(x * ItemPlaneManager.TileSize, 0, y * ItemPlaneManager.TileSize);
            player.Seconds(0.05f);
            // The tile underfoot and its eight neighbours: for (1, 0) these are columns 0 to 2 and
            // rows -1 to 1. The query yields them by column, then row, as Order sorts the keys.
            Assert.Equal(
                from column in Enumerable.Range(x - 1, 3) from row in Enumerable.Range(y - 1, 3) select (column, row),
                meadow.planeDict.Keys.Order());
            // Counts the tiles in the world as well, so that none left behind goes unnoticed.
            Assert.Equal(9, player.World.FindAll<ItemPlane>().Length);
        }
    }

    /// <summary>
    /// These cases hold only with three levels to a ground, by the sum in Cover: (3 - 1) / 3 = 0,
    /// (4 - 1) / 3 = 1, (9 - 1) / 3 = 2. With planeLevels at 12 all of them would give 0.
    /// </summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(3, 0)]
    [InlineData(4, 1)]
    [InlineData(9, 2)]
    public void EachDinnerIsLaidOnAGroundOfItsOwn(int level, int ground)
    {
        using var host = new TestHost(GrowArenaEnter.Instance);
        var player = host.Play(level);
        var wanted = player.Find<ArenaGameData>().planeMats[ground].Color;
        Assert.All(player.World.FindAll<ItemPlane>(), plane => Assert.Equal(wanted, plane.Object.GetBelow<MeshRenderer>()!.Material!.Color));
    }

    [Fact]
    public void RivalsOutOfSightArePointedAtAndAllMarkersGoWithTheirOwners()
    {
        using var host = new TestHost(GrowArenaEnter.Instance);
        var player = Begin(host);
        var me = player.Find<Player>();
        var items = player.Find<ItemManager>();
        Enemy small, large;
        // The first one of the level comes at once.
        player.Seconds(0.1f);
        using (player.World.Use())
        {
            // Goes over a copy, as eating may change the list. Any rival left over would spoil the
            // counts below.
            foreach (var other in items.enemyList.ToArray()) other.BeEat(me.mouthTrans);
            // As large as the player is still edible, so its arrow must not be red.
            small = items.CreateEnemy(me.level, false);
            large = items.CreateEnemy(99999, false);
            // Behind the player is down on the screen, and -X is left; the arrows are told apart
            // by this.
            small.Transform.Position = me.Transform.Position + new Vector3(0, 0, -40);
            large.Transform.Position = me.Transform.Position + new Vector3(-40, 0, 0);
        }

        // Also longer than the 0.8 seconds a number takes to rise. An earlier gain still showing
        // would be added to the 8 expected below.
        player.Seconds(1.2f);
        var arrows = player.World.FindAll<Arrow>();
        Assert.All(arrows, arrow => Assert.True(arrow.IsShown));
        Assert.Equal(2, arrows.Length);
        Assert.Contains(arrows, arrow => arrow.Transform.LocalPosition.Y < -100 && arrow.img_Bg.Color != GrowArena.LevelPanel.Danger);
        Assert.Contains(arrows, arrow => arrow.Transform.LocalPosition.X < -200 && arrow.img_Bg.Color == GrowArena.LevelPanel.Danger);
        using (player.World.Use())
        {
            me.LevelUp(3);
            me.LevelUp(5);
            // Looked for before any time passes: the second gain joins the first, 3 + 5, instead
            // of replacing it.
            Assert.Contains(player.World.FindAll<NumberText>(), number => number.txt_Num.Content == "+8");
            small.BeEat(me.mouthTrans);
            large.BeEat(me.mouthTrans);
        }

        player.Seconds(0.6f);
        // No arrow is left, and the one remaining panel is the player's own.
        Assert.Equal((0, 1), (player.World.FindAll<Arrow>().Length, player.World.FindAll<GrowArena.LevelPanel>().Length));
    }

    [Fact]
    public void ABoxGivesItsFoodToWhoeverBreaksIt()
    {
        using var host = new TestHost(GrowArenaEnter.Instance);
        var player = Begin(host);
        var me = player.Find<Player>();
        var items = player.Find<ItemManager>();
        var before = me.level;
        using (player.World.Use())
        {
            var box = player.World.Instantiate(items.list_Obs_L[0]);
            // Right in front of him, so that he bites without the thumb being touched.
            box.Transform.Position = me.Transform.Position + me.Transform.Forward * 1.3f;
            box.SetActive(true);
        }

        player.Seconds(4);
        // Exactly 3 more: the food must reach him, and must count once.
        Assert.Equal(before + 3, me.level);
    }

    /// <summary>Waits until it is out of its egg, and leaves it alone with what the test brings.</summary>
    private static GamePlayer Begin(TestHost host)
    {
        var player = host.Play();
        // isGameStart turns true in StartAnimEnd, after the egg and the first cheer.
        player.Until(() => player.Find<ArenaGameManager>().isGameStart, 5);
        using (player.World.Use())
        {
            // Goes over a copy, since switching things off may change the list. Nothing that lay
            // there by chance can then be bitten or eaten.
            foreach (var thing in player.Find<ItemManager>().things.ToArray()) thing.Object.SetActive(false);
            player.Find<ArenaGameManager>().isGameStart = true;
        }

        return player;
    }
}
