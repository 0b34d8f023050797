/*
 * Starts a level and builds it from the level table. Begin loads the table, keeps the four rows of
 * the current level in LevelData and has InitLevelByJsonData lay the track piece by piece; Fill
 * puts a gate, enemies or a trap on each lane. Behind the last piece come the place of the last
 * fight and the two last gates. Any failure on the way, such as a missing column, ends up in
 * Begin's catch and counts as a lost level. OnEnd closes a lost game.
 */
using System.Text.Json.Nodes;
using zezoraridadadude.actor;
using zezoraridadadude.collision;
using zezoraridadadude.data;
using zezoraridadadude.Manager;
using zezoraridadadude.Script.GameCore.Level;

namespace zezoraridadadude.other;

/// <summary>Lead a small crowd to the last gate, become a fort, and fire everybody at the towers.</summary>
public sealed class zezoraridadadudeEnter : GameEntry<zezoraridadadudeEnter>
{
    /// <summary>Of the file for each level: left, middle and right lane, and the track itself.</summary>
    private const int _configHangshu = 4;

    /// <summary>Columns that tell of no piece of track.</summary>
    private const int OtherColumns = 2;

    /// <summary>
    /// Together with FloorInterval this puts the first piece at 27.16 - 20 = 7.16.
    /// </summary>
    private const float FirstFloor = -20;

    /// <summary>How much nearer to the middle the outer lanes are than their marks on the floor.</summary>
    private const float LaneShare = 0.5625f;

    private static readonly Vector3 HammerPlace = new(14.45f, 2, 0);

    /// <summary>From one piece of track to the next.</summary>
    public float FloorInterval = 27.16247f;

    public List<JsonObject> LevelData { get; } = [];

    protected override bool LoadsMore => true;

    private static RunLevel Level => RunLevel.Instance!;

    protected override string[] AssetsOf(int level) => ["divivezeri/mobages/prefab/runnerlevel.prefab"];

    protected override object[] ResultOf(bool won) => [won, 0];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var root = base.Begin(world, assets);
        ConfigManager.GetAllConfig("levelconfig", config =>
        {
            try
            {
                // Emptied first, since the rows are read by index and those of an earlier level
                // would come before the new ones.
                LevelData.Clear();
                // Levels count from 1: level 3 takes rows 8 to 11.
                for (var row = 0; row < _configHangshu; row++) LevelData.Add(config![_configHangshu * (levelId - 1) + row]!.AsObject());
                InitLevelByJsonData();
                SetStatePlaying();
            }
            catch (Exception error)
            {
                // Without a track nobody could ever win or lose.
                Log.Error($"Level {levelId} cannot be built: {error.Message}");
                SetStatePlaying();
                Fail();
            }
        }, Session);
        return root;
    }

    protected override void OnEnd(bool won)
    {
        if (won) return;
        // End stops the towers' waves and keeps CollisionGameOver from reporting the loss again.
        Level.levelState = LevelState.End;
        UIManager.Instance.CloseUI(UIType.UIHeadBar);
        foreach (var member in World!.FindAll<ActorBase>()) member.Rejoice();
    }

    /// <summary>Lays the track and everything on it, then lets the crowd come.</summary>
    public void InitLevelByJsonData()
    {
        // These keep the places of the last piece laid, on which the final area and both last
        // gates are put after the loop.
        var left = Vector3.Zero;
        var middle = Vector3.Zero;
        var right = Vector3.Zero;
        // Counted on the row of the track: 12 columns mean Track1 to Track10.
        var last = LevelData[^1].Count - OtherColumns;
        for (var n = 1; n <= last; n++)
        {
            var isKnown = Cell(3, $"Track{n}") is "LeftGap" or "RightGap" or "NoGap";
            var floor = Add(isKnown ? Enum.Parse<SceneType>(Cell(3, $"Track{n}")) : SceneType.NoGap, new(0, 0, FloorInterval * n + FirstFloor)).Transform;
            left = Lane("LeftPos");
            middle = floor.Find("MidPos")!.Position;
            right = Lane("RightPos");
            // What stands there instead of a kind ends the track.
            if (!isKnown) break;
            CollisionDoor? first = null;
            // The pairing starts afresh for each piece, so gates on different pieces never become
            // friends.
            foreach (var (lane, place) in new[] { left, middle, right }.Index()) Fill(Cell(lane, $"Track{n}").Split('/'), lane, place, ref first);

            Vector3 Lane(string mark) => floor.Find(mark)!.Position * new Vector3(LaneShare, 1, 1);
        }

        var ahead = new Vector3(0, 0, FloorInterval / 2);
        // Takes the number after the slash, which counts from 1: "x/2" picks BombLevels[1].
        var area = int.Parse(Cell(1, "Bomb").Split('/')[1]);
        World!.Instantiate(Level.BombLevelData.BombLevels[area - 1], Level.LevelRoot).Transform.Position = middle + ahead;
        var a = LastGate(0, left + ahead);
        var b = LastGate(2, right + ahead);
        a.friend = b;
        b.friend = a;
        // Comes last, when all the pieces already stand.
        Level.GameStart();
    }

    private void Fill(string[] cell, int lane, Vector3 place, ref CollisionDoor? first)
    {
        // TryParse also accepts plain numbers, so "3" would pass as a gate; the digit test and
        // IsDefined let only the real names through.
        if (Enum.TryParse<DoorType>(cell[0], out var door) && Enum.IsDefined(door) && !char.IsDigit(cell[0][0]))
        {
            var gate = Add(cell[0].StartsWith("Add", StringComparison.Ordinal) ? SceneType.AddCollisionDoor : SceneType.SubCollisionDoor,
                place).Transform.Find("Trigger")!.Get<CollisionDoor>()!;
            gate.Init(door, int.Parse(cell[1]));
            // The first gate waits here until a second one on the same piece ties both together.
            // Either then knows the other, whichever is taken first.
            if (first == null) first = gate;
            else
            {
                gate.Friend = first;
                first.Friend = gate;
            }

            return;
        }

        // An empty or unknown cell matches no case and leaves the lane free.
        switch (cell[0])
        {
            case "SpawnEnemy":
                Add(SceneType.SpawnEnemy, place).Get<CrowdPoint>()!.EnemyNum = int.Parse(cell[1]);
                break;
            case "ChuiZi":
                var holder = World!.Create("ChiZiRoot", Level.LevelRoot);
                holder.Transform.Position = place;
                // Hung on the holder while both stand at the same place, so the hammer follows the
                // turn and the shift below.
                Add(SceneType.ChuiZi, place).Transform.SetParent(holder.Transform);
                if (lane == 0) holder.Transform.Euler = new(0, 180, 0);
                // lane - 1 gives the side: the left lane moves by -14.45 and the right one by
                // 14.45, both 2 up. The middle one stays where it is.
                if (lane != 1) holder.Transform.Position += HammerPlace * new Vector3(lane - 1, 1, 1);
                break;
            case "ChuiZhiZhuanZi" or "ShuangTouZhuanZi" or "ShuiPingYiDongChiLun" or "GuDingChiLun":
                Add(Enum.Parse<SceneType>(cell[0]), place);
                break;
        }
    }

    private ChangeGameMode LastGate(int lane, Vector3 place) =>
        Add(Cell(lane, "Bomb") == "skeleton" ? SceneType.Skeleton : SceneType.ChangeGameMode, place).Transform.Find("Trigger")!.Get<ChangeGameMode>()!;

    /// <summary>
    /// Names the missing column, so that the log entry written by Begin shows where the table is
    /// incomplete.
    /// </summary>
    private string Cell(int row, string column) => (LevelData[row][column] ?? throw new ArgumentException($"row {row} has no {column}")).ToString();

    private SceneObject Add(SceneType type, Vector3 place)
    {
        var made = World!.Instantiate(Level.SceneData.GetScene(type)!, Level.LevelRoot);
        made.Transform.SetPose(place, Quaternion.Identity);
        return made;
    }
}
