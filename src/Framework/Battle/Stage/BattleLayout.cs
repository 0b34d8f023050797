/*
 * Chooses the stage prefab whose rows best match the places taken, loads it and makes its hub
 * known to the player. Places are marked with OccupiedPosition before Load; an "auto" path is then
 * resolved through BattleLayoutDirectory, which scores names by their empty places and draws among
 * the best with the battle's random numbers. When the copy arrives, the same layout goes to the
 * actor manager, which uses the stage's BattleLayoutDescriptor to put nodes where they are needed.
 */
namespace Zuz.Battle;

/// <summary>Loads the stage, and chooses one that leaves few places empty.</summary>
public class BattleLayoutLoader(BattlePlayer player) : LoadingTask
{
    /// <summary>
    /// Four rows of three. The layout, nodeMap and the table in RemapNodePosition share this
    /// length, so one place number indexes all three.
    /// </summary>
    public const int Places = 12;

    private const string Auto = "auto";

    /// <summary>For the scripts.</summary>
    public static string RESOLVE_FMT = "art/maps/battle/layout/{0}v{1}.prefab";

    public BattlePlayer player = player;
    public string? path;

    /// <summary>From 1 on, the boss whose stage it is.</summary>
    public int layoutID = -1;

    public SceneObject? battle;

    /// <summary>Who has taken which place: our front and back row, then theirs.</summary>
    public bool[] layout = new bool[Places];

    private readonly AssetTicket ticket = new();

    public LoadingState loadingState => ticket.State;

    public void OccupiedPosition(int pos)
    {
        if (pos is >= 0 and < Places) layout[pos] = true;
        else Log.Warn("Position is out of range");
    }

    public void Load()
    {
        // The chosen name replaces "auto", so later calls of Load keep this stage until path is
        // set anew.
        if (path == Auto)
        {
            var directory = player.layoutDirectory;
            var random = player.random;
            if (random is null) Log.Error("A stage can only be chosen after InitializeRandom.", player);
            path = directory == null || random is null ? null
                : layoutID < 1 ? directory.SelectBattleLayout(layout, random) : directory.SelectBattleBossLayout(layout, layoutID, random);
        }

        // A stage already loaded stays, but layout may have changed since, so its nodes are placed
        // again.
        if (loadingState == LoadingState.Loaded) Remap();
        if (loadingState != LoadingState.Unloaded) return;
        if (string.IsNullOrEmpty(path))
        {
            Log.Error("There is no stage for this battle.");
            ticket.Skip();
            return;
        }

        ticket.Copy(path, made =>
        {
            battle = made;
            if (made == null) return;
            made.SetActive(true);
            // Must precede Remap, which reaches the actor manager through player.hub.
            player.hub = made.Get<BattleComponentHub>();
            if (player.hub != null) player.hub.player = player;
            Remap();
            made.Transform.SetParent(player.Transform, keepPose: false);
            made.Transform.LocalPosition = default;
        });
    }

    public void Unload()
    {
        if (battle != null) player.hub = null;
        battle = null;
        ticket.Cancel();
        Array.Clear(layout);
    }

    public bool IsLoaded() => loadingState == LoadingState.Loaded;

    public void CollectLoadingTask(List<LoadingTask> taskList)
    {
        if (path is not null) taskList.Add(this);
    }

    public string? GetResourceName() => path;

    internal void LeavePosition(int pos)
    {
        if (pos is >= 0 and < Places) layout[pos] = false;
    }

    private void Remap()
    {
        if (player.hub != null && player.hub.actorManager != null) player.hub.actorManager.RemapNodePosition(layout);
    }
}

/// <summary>
/// The stages that there are. A name has four parts, as in "a_F3B3_S3_x": the second tells how many places our side has in its front (F),
/// back (B) or single (S) row, the third the same of their side or the number of the boss.
/// </summary>
public class BattleLayoutDirectory : Asset
{
    /// <summary>Worse than any that does not fit.</summary>
    private const int Unreadable = int.MaxValue;

    /// <summary>
    /// With two rows of at most nine places, a side that fits scores 18 at most, far below Misfit.
    /// </summary>
    private const int Misfit = 10000, Parts = 4, Row = 3;

    public string directory = "";
    public List<string> names = [];
    public List<string> bossNames = [];

    /// <summary>A whole path.</summary>
    public string defaultName = "";

    public string SelectBattleLayout(bool[] layout, BattleRandom random) => Pick(GetValidBattleLayout(layout), random);

    public string SelectBattleBossLayout(bool[] layout, int bossLayoutID, BattleRandom random)
    {
        // Only our rows are counted; their side is the boss, matched by number.
        var front = Count(layout, 0, Row);
        var back = Count(layout, Row, Row);
        var cache = new Dictionary<string, int>();
        return Pick(Best(bossNames, name => Evaluate(name, bossLayoutID, front, back, ref cache)), random);
    }

    public List<string> GetValidBattleLayout(bool[] layout)
    {
        var downFront = Count(layout, 0, Row);
        var downBack = Count(layout, Row, Row);
        var upFront = Count(layout, 2 * Row, Row);
        var upBack = Count(layout, 3 * Row, Row);
        // A cache is keyed by the descriptor alone, so it holds for one pair of front and back
        // only. Each side needs its own, made anew for each choice.
        var down = new Dictionary<string, int>();
        var up = new Dictionary<string, int>();
        return Best(names, name => Evaluate(name, downFront, downBack, upFront, upBack, ref down, ref up));
    }

    public int Evaluate(string name, int downFront, int downBack, int upFront, int upBack, ref Dictionary<string, int> downCache,
        ref Dictionary<string, int> upCache)
    {
        if (name.Split('_') is not { Length: Parts } parts) return Unreadable;
        var down = Evaluate(parts[1], downFront, downBack, ref downCache);
        var up = Evaluate(parts[2], upFront, upBack, ref upCache);
        // Unreadable is int.MaxValue, and adding to it would overflow. For "a_F3B3_S3_x" with rows
        // of 3 and 2 against 1 and 0, our side leaves 1 place empty and theirs 2, so the score is
        // 3.
        return down == Unreadable || up == Unreadable ? Unreadable : down + up;
    }

    public int Evaluate(string name, int id, int front, int back, ref Dictionary<string, int> cache) =>
        name.Split('_') is { Length: Parts } parts && int.TryParse(parts[2], out var boss) && boss == id
            ? Evaluate(parts[1], front, back, ref cache) : Unreadable;

    /// <summary>How many places stay empty.</summary>
    public int Evaluate(string descriptor, int front, int back, ref Dictionary<string, int> cache)
    {
        if (cache.TryGetValue(descriptor, out var known)) return known;
        if (descriptor.Length % 2 != 0) return Unreadable;
        var score = 0;
        // Ends at the first row that is too small, so a misfit scores exactly 10000 whatever
        // follows. F3B3 with 2 in front and 3 behind gives 1 + 0 = 1.
        for (var i = 0; i < descriptor.Length && score < Misfit; i += 2)
        {
            var places = char.IsAsciiDigit(descriptor[i + 1]) ? descriptor[i + 1] - '0' : -1;
            // A single row serves only a side that stands in one row: with both taken,
            // int.MaxValue exceeds any number of places. An unknown letter needs what it offers
            // and adds 0; a missing digit gives -1, too few for any known letter.
            var needed = char.ToUpperInvariant(descriptor[i]) switch
            {
                'B' => back,
                'F' => front,
                'S' => front > 0 && back > 0 ? int.MaxValue : front + back,
                _ => places,
            };
            score = places < needed ? Misfit : score + places - needed;
        }

        return cache[descriptor] = score;
    }

    public int Count(bool[] layout, int startIndex, int length) => layout.AsSpan(startIndex, length).Count(true);

    private static List<string> Best(List<string>? names, Func<string, int> evaluate)
    {
        var best = Unreadable;
        var found = new List<string>();
        foreach (var name in names ?? [])
        {
            var score = evaluate(name);
            // A lower score drops the names before it, an equal one joins them: 3, 1, 1 keeps the
            // last two. Misfits are kept too when nothing scores lower.
            if (score < best) found.Clear();
            if (score <= best) found.Add(name);
            best = Math.Min(best, score);
        }

        return found;
    }

    private string Pick(List<string> found, BattleRandom random) =>
        found.Count == 0 ? defaultName : $"{directory}/{found[random.Range(0, found.Count)]}.prefab";
}

/// <summary>Which part of a stage serves which place.</summary>
public class BattleLayoutDescriptor : Component
{
    /// <summary>For each place the number of its node; others than 0 to 11 mean none.</summary>
    public int[] nodeMap = new int[BattleLayoutLoader.Places];

    /// <summary>As in "F3B3".</summary>
    public string descriptor = "";

    /// <summary>
    /// F3B3 gives 6; pairs with another letter or no digit add nothing, and an odd length gives 1.
    /// </summary>
    public int GetMaxSlot()
    {
        if (descriptor.Length % 2 != 0) return 1;
        var sum = 0;
        for (var i = 0; i < descriptor.Length; i += 2)
            if ("BFSbfs".Contains(descriptor[i]) && char.IsAsciiDigit(descriptor[i + 1])) sum += descriptor[i + 1] - '0';
        return sum;
    }
}
