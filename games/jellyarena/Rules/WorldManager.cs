/*
 * Runs one match from laying the table to the verdict. InitBattle reads the level, builds map,
 * roles and sugar and sets the camera; StartBattleMode then moves Ready to Battle, and EndBattle
 * moves it to Over. In each frame OnUpdate lets all crawl, and during Battle Touch turns contacts
 * into pulled drops, bites or swallowed roles, before scores, leader and the end are looked at.
 * The list of roles, with the player at index 0, is what nearly all steps share, and mEnemyList
 * must lose whoever leaves it. Drops stay in one of two lists until RemoveEmptyDrop hands them
 * back to the pool.
 */
namespace JellyArena;

/// <summary>A match: who crawls on the table, who eats whom, where new sugar comes from, and how it ends.</summary>
[Order(100)]
public sealed class WorldManager : ComponentSingleton<WorldManager>, IRivalField
{
    /// <summary>
    /// PlayerRoom shrinks the measured distance to the player in FindSpawn: a place 10 away from
    /// him counts as only 7, so rivals start farther from him than from each other.
    /// </summary>
    private const float SpawnRoom = 2.5f, PlayerRoom = 0.7f, DropRoom = 1, FoodRoom = 1, DropBody = 0.24f, CellBody = 0.5f;
    private const int SpawnTries = 60;

    /// <summary>Everything holds its breath, and then goes on slowly.</summary>
    private const float StillTime = 4 / 60f, StillSpeed = 0.03f, GulpTime = 0.5f, GulpSpeed = 0.4f;

    /// <summary>
    /// How long OnFail waits before it reports the defeat.
    /// </summary>
    private const float FailTime = 1.1f;

    /// <summary>The first time there is more to look at.</summary>
    private const float FirstTruce = 12, LaterTruce = 6;

    /// <summary>Where the cells are with which one begins, by the score: degrees and distance from the head.</summary>
    private static readonly Dictionary<int, (float Degrees, float Away)[]> PLAYER_POINT_DICT = new()
    {
        [2] = [(0, 1)],
        [3] = [(0, 1), (60, 1)],
        [4] = [(0, 1), (45, 1.5f), (90, 1)],
        [5] = [(0, 1), (45, 1), (90, 1), (120, 1)],
    };

    private static readonly Color Sugar = Color.Rgb(0xFFDB62);

    /// <summary>
    /// Shuffled for each match and dealt out in turn; with more than 16 rivals the names begin
    /// again.
    /// </summary>
    private static readonly string[] Names =
        ["Wobble", "Plop", "Jiggle", "Blubb", "Squish", "Splat", "Gloop", "Wibble", "Slosh", "Pudge", "Dollop", "Bloop", "Quiver", "Goo", "Smudge", "Flubber"];

    /// <summary>
    /// The rivals among the roles. Whoever leaves roles must leave this list too, because its being
    /// empty is what wins the match.
    /// </summary>
    private readonly List<EnemyBehaviour> mEnemyList = [];
    /// <summary>
    /// InitAllPlayers puts the player in first, and Leader relies on that when scores are equal.
    /// </summary>
    private readonly List<RoleBehaviour> roles = [];
    /// <summary>
    /// Sugar lies in the first list, bitten-off cells and the remains of the eaten in the second.
    /// Only the first is refilled and offered to rivals as a prize.
    /// </summary>
    private readonly List<Drop> mEmptyDropDict = [], mRoleDropDict = [];
    /// <summary>
    /// How many drops each group of sugar still has, by group number. A group vanishes with its
    /// last drop, so Count is the number of groups with something left, and that is what the refill
    /// goes by.
    /// </summary>
    private readonly Dictionary<int, int> mEmptyGroupDict = [];
    /// <summary>
    /// Scratch list of TriggerEaten, which clears and fills it anew each time; it holds nothing
    /// worth keeping between calls.
    /// </summary>
    private readonly List<(Vector2 Place, int Score)> left = [];
    /// <summary>
    /// The first counts seconds since the last look at the sugar; gulp is what remains of the slow
    /// motion, in unscaled seconds.
    /// </summary>
    private float mCheckEmptyDropElpase, mCheckEmptyDropTime, mCheckEmptyDropRatio, gulp;
    /// <summary>
    /// Group numbers start at 0 and only go up, so the -1 of drops without a group never meets a
    /// real one.
    /// </summary>
    private int mEmptyGroupID, mMaxEmptyDropNum, mMinDisForEmptyAndPlayer;
    private (int From, int To) mEmptyDropCellNum;

    public CameraFollow mCameraMgr = null!;

    public CameraFollow CameraMgr => mCameraMgr;
    public EGameState CurGameState { get; private set; }
    public bool IsWon { get; private set; }
    /// <summary>
    /// Null once he has been swallowed. It also compares equal to null when a script has destroyed
    /// him, and OnUpdate takes both for a defeat.
    /// </summary>
    public PlayerBehaviour? mPlayer { get; private set; }
    public MapBehaviour Map { get; private set; } = null!;

    /// <summary>All who live, the player first.</summary>
    public IReadOnlyList<RoleBehaviour> Roles => roles;

    public IReadOnlyList<Drop> EmptyDrops => mEmptyDropDict;
    public IReadOnlyList<Drop> RoleDrops => mRoleDropDict;

    /// <summary>He wears the crown: the largest one, and with others as large as he is, the player or whoever came first.</summary>
    public RoleBehaviour? Leader { get; private set; }

    /// <summary>Seconds in which nobody eats the player: he shall look about first.</summary>
    [field: NotStored] public float Truce { get; set; }

    /// <summary>Whoever has swallowed the player.</summary>
    public RoleBehaviour? Eater { get; private set; }

    IRival? IRivalField.Player => mPlayer;

    private static InGameUI Screen => InGameUI.Instance!;
    private static PrefabPoolManager Pool => PrefabPoolManager.Instance!;

    /// <summary>
    /// The order matters: the map needs the least distance from the settings, the roles need the
    /// map, the sugar needs the roles in order to keep clear of them, and the camera needs the
    /// player. An unknown level throws before anything is built.
    /// </summary>
    public void InitBattle(int levelID)
    {
        Truce = levelID == 1 ? FirstTruce : LaterTruce;
        var level = StaticPool.Levels.GetByKey(levelID) ?? throw new InvalidOperationException($"There is no level {levelID}.");
        var food = StaticPool.GlobalConfig.GetByKey(3)!.Range;
        var group = StaticPool.GlobalConfig.GetByKey(5)!.Range;
        mCheckEmptyDropTime = food.From;
        // The setting is a percentage. With 50 and a level of 20 groups, new sugar comes when 10
        // groups or fewer are left.
        mCheckEmptyDropRatio = food.To / 100f;
        mEmptyDropCellNum = group;
        mMaxEmptyDropNum = level.ColourlessCounts;
        mMinDisForEmptyAndPlayer = StaticPool.GlobalConfig.GetByKey(4)!.Param1;
        var map = Pool.Get(string.Format(GameDefine.PREFAB_KEY_MAP, level.Map.ToLowerInvariant()))!;
        map.Transform.SetParent(Transform, keepPose: false);
        Map = map.Get<MapBehaviour>()!;
        Map.PrepareEnablePos(mMinDisForEmptyAndPlayer);
        Screen.InitUI(level);
        InitAllPlayers(level);
        CheckEmptyDropNum();
        mCameraMgr.SetFollowTrans(mPlayer!.Transform);
        mCameraMgr.Settle();
        mCameraMgr.TweenReady(false);
        mCameraMgr.TweenBattle(true);
    }

    public void StartBattleMode()
    {
        // Only the first call counts: during the battle or after its end nothing is started again.
        if (CurGameState != EGameState.Ready) return;
        CurGameState = EGameState.Battle;
        foreach (var role in roles) role.StartBattle();
    }

    /// <summary>The largest one has won, and with others as large as he is, the player.</summary>
    public void OnTimeOut()
    {
        // Rivals must not exceed the player, so 20 against 20 is won and 20 against 21 is lost.
        // With no rivals left TrueForAll is true, and he wins as well.
        if (mPlayer != null && mEnemyList.TrueForAll(enemy => enemy.TotalScore <= mPlayer.TotalScore)) OnSuccess();
        else OnFail();
    }

    /// <summary>The host ends it.</summary>
    public void OnQuit()
    {
        // Neither Success nor Fail is called from here, as the host already knows that it is over.
        EndBattle();
        mCameraMgr.StopTWeen();
        SoundManager.Instance!.PlayFail();
    }

    /// <summary>
    /// Compares squared distances, which gives the same order without roots. At equal distance the
    /// one earlier in roles is found, and null comes back when the role is alone.
    /// </summary>
    public RoleBehaviour? GetClosestTargetRole(RoleBehaviour role)
    {
        var best = float.MaxValue;
        var found = (RoleBehaviour?)null;
        foreach (var other in roles)
            if (other != role && Vector2.DistanceSquared(other.Place, role.Place) is var distance && distance < best)
            {
                best = distance;
                found = other;
            }

        return found;
    }

    public RoleBehaviour? GetRoleByID(int id) => roles.Find(role => role.Object.Id == id);

    /// <summary>Only sugar; what is left of others is not found.</summary>
    public Drop? GetDropByID(int id) => mEmptyDropDict.Find(drop => drop.Object.Id == id);

    /// <summary>
    /// Null when no sugar lies on the table, so callers must be ready for that.
    /// </summary>
    public Drop? GetRandomDrop() => mEmptyDropDict.Count > 0 ? World.Dice.Pick(mEmptyDropDict) : null;

    /// <summary>
    /// The rival must be a RoleBehaviour; the cast throws for any other kind.
    /// </summary>
    IRival? IRivalField.NearestTo(IRival rival) => GetClosestTargetRole((RoleBehaviour)rival);

    /// <summary>There is only one kind.</summary>
    IPrize? IRivalField.AnyPrize(float share) => GetRandomDrop();

    /// <summary>Lays out new sugar when much of it was eaten.</summary>
    public void CheckEmptyDropNum()
    {
        // Counts groups and not drops: a group with a single drop left still weighs as much as a
        // full one.
        if (mCheckEmptyDropRatio * mMaxEmptyDropNum < mEmptyGroupDict.Count) return;
        for (var index = 0; mEmptyGroupDict.Count <= mMaxEmptyDropNum; index++)
        {
            // Leaps to the next usable place, or to the end of the list when there is none, which
            // ends the refill early. Going on from index is enough, since places passed over were
            // found taken in this same run.
            index = GetEnablePos(index);
            if (index >= Map.EnablePosList.Count) return;
            var place = Map.EnablePosList[index];
            // The + 1 lets the upper end of the setting be rolled, too.
            var count = World.Dice.Range(mEmptyDropCellNum.From, mEmptyDropCellNum.To + 1);
            for (var i = 0; i < count; i++)
            {
                // Each drop lies a random step from the one before it and not from the first, so a
                // group becomes a small trail. Keep holds each step on the table, and the next one
                // starts from the corrected place.
                place = Map.Keep(place + World.Dice.InCircle(), DropRoom);
                mEmptyDropDict.Add(Lay(GameDefine.PREFAB_KEY_DROP, place, 1, Sugar, mEmptyGroupID));
            }

            // The number goes up only now, so that the drops just laid and their entry here share
            // it.
            mEmptyGroupDict[mEmptyGroupID++] = count;
        }
    }

    /// <summary>
    /// Takes any drop off the table, sugar or not. Those without a group carry -1, which the
    /// dictionary does not have, and removing from the list that lacks the drop does nothing. It
    /// must leave both lists before the pool gets it back, or the table would go on using an object
    /// that may be handed out again.
    /// </summary>
    public void RemoveEmptyDrop(Drop drop)
    {
        // A group of three goes 3, 2, 1 and is then removed, which makes room for a new group.
        if (mEmptyGroupDict.TryGetValue(drop.GroupID, out var others))
        {
            if (others > 1) mEmptyGroupDict[drop.GroupID] = others - 1;
            else mEmptyGroupDict.Remove(drop.GroupID);
        }

        mEmptyDropDict.Remove(drop);
        mRoleDropDict.Remove(drop);
        Pool.Recycle(drop.Object);
    }

    protected override void OnUpdate()
    {
        // Unscaled time is needed because the clock itself is slowed: measured in scaled time, the
        // 0.067 seconds of stillness would last over two. From about 0.567 the rest runs down at
        // speed 0.03 until 0.5, then at 0.4, and the step that reaches zero sets the speed back to
        // 1.
        if (gulp > 0)
        {
            gulp -= Clock.UnscaledDelta;
            World.Clock.Scale = gulp > GulpTime ? StillSpeed : gulp > 0 ? GulpSpeed : 1;
        }

        while (roles.Find(static role => role == null) is { } gone) Forget(gone);
        var seconds = Clock.Delta;
        // Moves everybody before contacts are tested, so that Touch sees the places of this frame.
        // This goes on outside the battle as well.
        foreach (var role in roles) role.Crawl(seconds);
        if (CurGameState == EGameState.Battle)
        {
            // Runs only during the battle, so waiting at the start costs nothing of it. It goes on
            // below zero; readers only ask whether it is above.
            Truce -= seconds;
            Touch();
            if ((mCheckEmptyDropElpase += seconds) >= mCheckEmptyDropTime)
            {
                mCheckEmptyDropElpase = 0;
                CheckEmptyDropNum();
            }
        }

        // Found anew each frame, as scores change and roles leave. Only a strictly higher score
        // takes the crown away, so with 5, 5 and 3 the first 5 keeps it.
        Leader = null;
        foreach (var role in roles)
            if (Leader == null || Leader.TotalScore < role.TotalScore) Leader = role;
        foreach (var role in roles)
        {
            // Goes backwards so that Swallow may take entry i out of the list without another
            // being skipped.
            for (var i = role.DropList.Count - 1; i >= 0; i--)
                if (role.DropList[i].UpdateLine(seconds)) role.Swallow(i);
            role.Show(seconds, mPlayer);
        }

        // The result is looked at last, after all contacts of the frame. EndBattle leaves the
        // state at Over, so this check lets a result come only once. If the player and the last
        // rival go in the same frame, the loss counts.
        if (CurGameState != EGameState.Battle) return;
        if (mPlayer == null) OnFail();
        else if (mEnemyList.Count == 0) OnSuccess();
    }

    /// <summary>A script has taken somebody away: his name and his tail go, too.</summary>
    private void Forget(RoleBehaviour gone)
    {
        // A destroyed role compares equal to null, but the reference is still there, and that is
        // why it can be found, taken out of the lists and tidied up. It must leave roles, or the
        // loop in OnUpdate would find it for ever.
        roles.Remove(gone);
        if (gone is EnemyBehaviour enemy) mEnemyList.Remove(enemy);
        gone.ClearRole();
    }

    private void InitAllPlayers(LevelStaticItem level)
    {
        // Must come before the rivals: he has to stand at index 0, and FindSpawn and the sizes
        // below measure from his place.
        mPlayer = Make<PlayerBehaviour>(GameDefine.PREFAB_KEY_PLAYER);
        mPlayer.InitRole("Player", GameDefine.PLAYER_COLOR, Map.GetRandomPlayerPos());
        AddCells(mPlayer, level.InitPoint);

        // One entry for each rival. Shuffling keeps the hard ones from always getting the same
        // slices, since FindSpawn goes by the index.
        var kinds = Enumerable.Repeat(EAIType.Simple, level.SimpleCounts).Concat(Enumerable.Repeat(EAIType.Normal, level.NormalCounts))
            .Concat(Enumerable.Repeat(EAIType.Hard, level.HardCounts)).ToList();
        World.Dice.Shuffle(kinds);
        var colors = new List<Color>();
        var names = Names.ToList();
        World.Dice.Shuffle(names);
        for (var i = 0; i < kinds.Count; i++)
        {
            // Colours are drawn without putting them back, so one is repeated only after all have
            // been given out.
            if (colors.Count == 0) colors.AddRange(GameDefine.ENEMY_COLOR_ARR);
            var color = World.Dice.Pick(colors);
            colors.Remove(color);
            var enemy = Make<EnemyBehaviour>(GameDefine.PREFAB_KEY_ENEMY);
            enemy.InitRole(names[i % names.Count], color, FindSpawn(i, kinds.Count));
            enemy.InitAI(kinds[i]);
            mEnemyList.Add(enemy);
        }

        // The small ones are near the player, so that nobody is eaten before he has looked about.
        var (least, most) = StaticPool.GlobalConfig.GetByKey(6)!.Range;
        // Sorted upwards and paired with the rivals from near to far: rolls of 4, 1 and 3 give the
        // nearest 1, the next 3 and the farthest 4. A size is the number of cells behind the head.
        var sizes = kinds.Select(_ => World.Dice.Range(least, most)).Order();
        foreach (var (enemy, size) in mEnemyList.OrderBy(enemy => Vector2.Distance(enemy.Place, mPlayer.Place)).Zip(sizes))
        {
            // Carried from cell to cell, so the tail wanders away from the head in random steps.
            var place = enemy.Place;
            for (var extra = size; extra > 0; extra--) enemy.AddCell(place += World.Dice.InCircle(), 1);
        }
    }

    /// <summary>
    /// The role is in the list as soon as it is made, before InitRole has run. The prefab behind
    /// the key must carry a T.
    /// </summary>
    private T Make<T>(string key) where T : RoleBehaviour
    {
        var role = Pool.Get(key)!.Get<T>()!;
        role.Transform.SetParent(Transform, keepPose: false);
        roles.Add(role);
        return role;
    }

    /// <summary>
    /// Head and tail together make the score, so score - 1 cells are added: in a fixed pattern for
    /// 2 to 5, otherwise in a random trail. A score of 1 gives a head alone. SetScore comes last
    /// because it spreads the points over the cells that are there.
    /// </summary>
    private void AddCells(PlayerBehaviour player, int score)
    {
        var place = player.Place;
        if (PLAYER_POINT_DICT.TryGetValue(score, out var cells))
        {
            foreach (var (degrees, away) in cells)
            {
                // 0 degrees points along X and 90 along Y: (60, 1) puts the cell about (0.5, 0.87)
                // from the head.
                var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
                player.AddCell(place + new Vector2(cos, sin) * away, 1);
            }
        }
        else
            for (var i = 1; i < score; i++) player.AddCell(place += World.Dice.InCircle(), 1);

        player.SetScore(score);
    }

    /// <summary>Each has a slice of the table of his own. Where it is full, he stands where he is farthest from everybody, above all from the player.</summary>
    private Vector2 FindSpawn(int index, int count)
    {
        // Rivals are dealt to the zones in turn, so two zones get the even and the odd indices.
        var zone = index % Map.GetZoneCount();
        var center = Map.GetZoneCenterPos(zone);
        var radius = Map.GetZoneRadius(zone);
        var gap = StaticPool.GlobalConfig.GetByKey(7)!.Param1;
        var most = float.MinValue;
        var best = center;
        // Stops at the first place with enough room. If there is none, the best of all tries is
        // used, and if no try was even free, the centre of the zone.
        for (var tries = 0; tries < SpawnTries && most < gap; tries++)
        {
            // The random part stays within one slice: with 8 rivals, index 2 gets an angle between
            // 90 and 135 degrees.
            var angle = (index + World.Dice.Value) * MathF.Tau / count;
            var place = center + new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * World.Dice.Range(0, radius);
            if (!Map.IsFree(place, SpawnRoom)) continue;
            var room = float.MaxValue;
            // The rival being placed is in roles already, so only those who are alive are
            // measured.
            foreach (var other in roles)
                if (other.IsAlive) room = Math.Min(room, Vector2.Distance(other.Place, place) * (other.IsPlayer ? PlayerRoom : 1));
            if (room > most)
            {
                most = room;
                best = place;
            }
        }

        return Map.Keep(best, 1);
    }

    /// <summary>
    /// Only searches and changes nothing. A result equal to the length of the list means that no
    /// place is left.
    /// </summary>
    private int GetEnablePos(int start)
    {
        while (start < Map.EnablePosList.Count && Map.EnablePosList[start] is var place && (IsOnTail(place) || IsNearRole(place) || IsNearDropCell(place)))
            start++;
        return start;
    }

    /// <summary>
    /// Measures a square and not a circle: a cell of a role of size 1 keeps new sugar off within
    /// 1.5 on either axis.
    /// </summary>
    private bool IsOnTail(Vector2 place)
    {
        foreach (var role in roles)
            foreach (var cell in role.CellList)
                if (Vector2.Abs(cell.Place - place) is var way && MathF.Max(way.X, way.Y) < FoodRoom + CellBody * role.Size) return true;
        return false;
    }

    /// <summary>Too near for new food.</summary>
    public bool IsNearRole(Vector2 place)
    {
        foreach (var role in roles)
            if (IsNear(role.Place, place)) return true;
        return false;
    }

    /// <inheritdoc cref="IsNearRole"/>
    public bool IsNearDropCell(Vector2 place)
    {
        foreach (var drop in mEmptyDropDict)
            if (IsNear(drop.Place, place)) return true;
        foreach (var drop in mRoleDropDict)
            if (IsNear(drop.Place, place)) return true;
        return false;
    }

    /// <summary>
    /// Squares both sides to save the root. A distance of exactly the least one is allowed.
    /// </summary>
    private bool IsNear(Vector2 one, Vector2 other) => Vector2.DistanceSquared(one, other) < mMinDisForEmptyAndPlayer * mMinDisForEmptyAndPlayer;

    /// <summary>
    /// Sets every value anew, since a drop from the pool may still have those of its last use. It
    /// enters no list here; the caller must add it to the right one, or it will neither be found
    /// nor fetched.
    /// </summary>
    private Drop Lay(string key, Vector2 place, int score, Color color, int group = -1, float size = 1)
    {
        var drop = Pool.Get(key)!.Get<Drop>()!;
        drop.Transform.SetParent(Transform, keepPose: false);
        // The rules reckon on a flat table, so the Y of a place becomes the Z of the world.
        drop.Transform.Position = new(place.X, 0, place.Y);
        drop.Transform.LocalScale = new(size);
        drop.Score = score;
        drop.GroupID = group;
        drop.SetEmptyDrop(color);
        return drop;
    }

    /// <summary>
    /// Drops go first and in the order of roles, so the player gets the first chance at sugar that
    /// several could reach.
    /// </summary>
    private void Touch()
    {
        foreach (var role in roles)
        {
            Fetch(role, mEmptyDropDict);
            Fetch(role, mRoleDropDict);
        }

        // A meeting may remove one of the two, hence the way backwards and the second look at the
        // count. With four roles and i at 3, a loss leaves three, the inner loop ends, and whoever
        // moved down to index 2 has his turn next.
        for (var i = roles.Count - 1; i > 0; i--)
            for (var k = i - 1; k >= 0 && i < roles.Count; k--)
            {
                var a = roles[i];
                var b = roles[k];
                // A cheap test by the whole reach of both; only pairs that pass have their cells
                // compared one by one.
                var reach = a.Reach + b.Reach;
                if (Vector2.DistanceSquared(a.Place, b.Place) < reach * reach) Meet(a, b);
            }
    }

    /// <summary>
    /// The lists are walked with foreach, so a drop only starts its way here and must stay in its
    /// list; RemoveEmptyDrop takes it out later.
    /// </summary>
    private static void Fetch(RoleBehaviour role, List<Drop> drops)
    {
        var reach = role.EatRange + DropBody;
        var touch = CellBody * role.Size + DropBody;
        foreach (var drop in drops)
        {
            // Leaves alone what is already being pulled, so that two do not draw at one drop, and
            // skips what is out of reach before the tail is searched.
            if (drop.IsAttracting || Vector2.DistanceSquared(drop.Place, role.Place) > role.Reach * role.Reach) continue;
            // The head comes before the tail. A cell of a role of size 1 fetches what is nearer
            // than 0.74, and the first such cell gets it.
            if (Vector2.DistanceSquared(drop.Place, role.Place) < reach * reach) drop.StartAttract(role, role.Transform);
            else
                foreach (var cell in role.CellList)
                    if (Vector2.DistanceSquared(drop.Place, cell.Place) < touch * touch)
                    {
                        drop.StartAttract(role, cell.Transform);
                        break;
                    }
        }
    }

    /// <summary>Finds out where two touch each other: with their heads, or with one of their cells.</summary>
    private void Meet(RoleBehaviour a, RoleBehaviour b)
    {
        // Only stops meetings which the player would lose, with his tail as much as with his head.
        // He may still eat smaller ones during the truce.
        if (Truce > 0 && (a.Beats(b) ? b : a).IsPlayer) return;
        // Heads go first, and the measure is how far the larger one can eat plus the body of the
        // smaller.
        if (Vector2.Distance(a.Place, b.Place) < (a.Beats(b) ? a.EatRange + b.BodySize : b.EatRange + a.BodySize))
        {
            TriggerRoleAndRole(a, b);
            return;
        }

        var (more, less) = a.Beats(b) ? (a, b) : (b, a);
        // The smaller head on the tail of the larger one: TriggerRoleAndCell finds that it does
        // not beat the owner and has it swallowed.
        foreach (var cell in more.CellList)
            if (Vector2.Distance(cell.Place, less.Place) < less.BodySize + CellBody * more.Size)
            {
                TriggerRoleAndCell(less, cell);
                return;
            }

        // Spares only the tail; the tests above have already let his head be eaten.
        if (less.IsSpared) return;
        // Here the smaller one loses cells. Each hit returns at once, because a bite takes the
        // cell out of the very list that is being walked, so a pair has one contact at most in a
        // frame.
        foreach (var cell in less.CellList)
        {
            if (Vector2.Distance(cell.Place, more.Place) < more.EatRange + CellBody * less.Size)
            {
                TriggerRoleAndCell(more, cell);
                return;
            }

            foreach (var other in more.CellList)
                if (Vector2.Distance(other.Place, cell.Place) < CellBody * (more.Size + less.Size))
                {
                    TriggerCellAndCell(other, cell);
                    return;
                }
        }
    }

    /// <summary>The larger one swallows the other.</summary>
    public void TriggerRoleAndRole(RoleBehaviour roleA, RoleBehaviour roleB)
    {
        if (roleA.Beats(roleB)) TriggerEaten(roleA, roleB, roleA.Transform);
        else TriggerEaten(roleB, roleA, roleB.Transform);
    }

    /// <summary>A head bites off a cell; that of somebody larger swallows the head.</summary>
    public void TriggerRoleAndCell(RoleBehaviour role, Cell cell)
    {
        // A cell whose owner is gone or dead no longer counts. The pattern also gives the owner
        // found a name for the lines below.
        if (cell.Owner is not { IsAlive: true } owner) return;
        if (role.Beats(owner)) Bite(role, role.Transform, cell);
        else TriggerEaten(owner, role, cell.Transform);
    }

    /// <summary>The smaller one loses his.</summary>
    public void TriggerCellAndCell(Cell cellA, Cell cellB)
    {
        // Both owners must live, as an earlier contact of the same frame may have ended one.
        if (cellA.Owner is not { IsAlive: true } a || cellB.Owner is not { IsAlive: true } b) return;
        if (a.Beats(b)) Bite(a, cellA.Transform, cellB);
        else Bite(b, cellB.Transform, cellA);
    }

    /// <summary>
    /// Callers make sure that the cell has an owner. Its place, score and colour go into the new
    /// drop before DropCell takes the cell away, so the points change hands through the drop and
    /// are not lost.
    /// </summary>
    private void Bite(RoleBehaviour more, Transform holder, Cell cell)
    {
        var less = cell.Owner!;
        var drop = Lay(GameDefine.PREFAB_KEY_DROP, cell.Place, cell.Score, less.RoleColor);
        mRoleDropDict.Add(drop);
        less.DropCell(cell);
        drop.StartAttract(more, holder);
    }

    /// <summary>The head is drawn in, and the tail lies there for everybody.</summary>
    /// <param name="holder">What of the larger one has touched him.</param>
    public void TriggerEaten(RoleBehaviour atk, RoleBehaviour def, Transform holder)
    {
        // Name, colour, head and tail are all read before BeEaten, which ends the role they belong
        // to.
        var name = def.PlayerName;
        var color = def.RoleColor;
        var head = Lay(GameDefine.PREFAB_KEY_MORSEL, def.Place, def.HeadScore, color, size: def.Size);
        left.Clear();
        foreach (var cell in def.CellList) left.Add((cell.Place, cell.Score));
        mRoleDropDict.Add(head);
        roles.Remove(def);
        // Whoever is no rival is the player. Clearing mPlayer is what makes OnUpdate call the
        // defeat at the end of the frame.
        if (def is EnemyBehaviour enemy) mEnemyList.Remove(enemy);
        else
        {
            mPlayer = null;
            Eater = atk;
            mCameraMgr.ClearFollowTrans();
        }

        def.BeEaten();
        atk.AddEaten();
        // Each cell becomes a drop with its own score. Only the head is drawn to the eater; the
        // rest goes to whoever fetches it first.
        foreach (var (place, score) in left) mRoleDropDict.Add(Lay(GameDefine.PREFAB_KEY_DROP, place, score, color));
        head.StartAttract(atk, holder);
        if (atk.IsPlayer)
        {
            // Only the player's own catch slows time. The speed is also set right here, as
            // OnUpdate would not do it before the next frame.
            gulp = StillTime + GulpTime;
            World.Clock.Scale = StillSpeed;
            SoundManager.Instance!.PlayGulp();
            Screen.PlayEatTip(name, color);
            mCameraMgr.LeanIn();
        }
        else if (mPlayer == null)
        {
            // Reached when the player was the one swallowed, since mPlayer has just been cleared.
            // Rivals eating each other while he lives make no sound here.
            SoundManager.Instance!.PlayGulp();
            World.Effects.Play("stars", head.Transform.Position + Vector3.UnitY, 0.9f);
        }
    }

    private void OnSuccess()
    {
        IsWon = true;
        EndBattle();
        SoundManager.Instance!.PlayVictory();
        // Success is handed over as a callback and not called here.
        Screen.PlayVictoryEffect(JellyArenaEnter.Instance.Success);
    }

    private void OnFail()
    {
        // Ends the battle at once, while the report to the game comes only after FailTime.
        EndBattle();
        SoundManager.Instance!.PlayFail();
        CallLater(JellyArenaEnter.Instance.Fail, FailTime);
    }

    /// <summary>
    /// gulp and the clock must be reset together: with gulp left over, the next OnUpdate would slow
    /// time again, and with only gulp cleared nobody would bring the speed back to 1.
    /// </summary>
    private void EndBattle()
    {
        CurGameState = EGameState.Over;
        gulp = 0;
        World.Clock.Scale = 1;
        foreach (var role in roles) role.StopBattle();
        Screen.StopAni();
    }
}
