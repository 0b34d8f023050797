/*
 * Keeps a moving window of road blocks around the plough, fills it with houses, barriers and
 * hazards, and decides whether a run is won or lost. initScene must come first, then
 * showWaitScene, which lays the bridges, then showLevel, which needs those blocks; update then
 * moves the window, clears snow, judges and drops icicles, in that order. Objects are copied from
 * templates and go back to a pool by name when their block falls behind. The plough and the
 * hazards reach this state through ins.
 */
using Kesh.MiniGameBase;

namespace VizezIdud;

/// <summary>The road: lays blocks ahead of the plough, takes away those behind it, and sees what becomes of the plough.</summary>
public sealed class SceneMgr
{
    private static readonly PerGame<SceneMgr> One = new(static () => new());

    /// <summary>
    /// By object name. A template loaded later replaces an earlier one of the same name.
    /// </summary>
    private readonly Dictionary<string, SceneObject> _dicTemplate = [];
    private readonly ObjectPool _pool = new();
    private readonly ClearnPoints _rast = new();
    private readonly FakeRound round = new();
    /// <summary>
    /// In order of index, the rearmost first: addBlock appends and update removes from the front.
    /// Judge relies on this order.
    /// </summary>
    private readonly List<SceneBlockVo> _blocks = [];

    private SceneObject gameRoot = null!;
    private SimulaCar car = null!;
    private BoxCollider _carHead = null!;
    private FollowCamera _camera = null!;
    private Collider _leftWall = null!, _rightWall = null!;
    private SceneObject _floor = null!;
    private List<CacheBlockData> _cfg = [];
    private Stage _showStage;
    /// <summary>
    /// The first is the index on the road of the next block, the second its place in the level's
    /// plan. showLevel resets just the second, so the level begins behind the bridges that already
    /// lie there.
    /// </summary>
    private int _loadIndex, _typeIndex;

    private enum Stage
    {
        /// <summary>Rolls over bridges.</summary>
        SHOW_WAIT,
        SHOW_RUN,
        SHOW_FAIL,
        SHOW_WIN,
    }

    public static SceneMgr ins => One.Value;

    public Transform sceneRoot { get; private set; } = null!;

    public int Level { get; private set; }

    public IReadOnlyList<SceneBlockVo> Blocks => _blocks;

    public float carZ => car.Transform.Position.Z;

    public void initScene(SceneObject root, SceneObject dicRes)
    {
        gameRoot = root;
        loadTemplates(root.Transform.Find("AllGamesPrefabs")!);
        loadTemplates(dicRes.Transform);
        var road = new SceneObject("objRoot");
        road.Transform.SetParent(root.Transform);
        sceneRoot = road.Transform;

        car = getTemplate("PushCar001", sceneRoot).Get<SimulaCar>()!;
        _carHead = car.head.Object.Get<BoxCollider>()!;
        _camera = root.GetBelow<FollowCamera>()!;
        _camera.target = new("Lookout");
        _camera.target.Transform.SetParent(sceneRoot);
        _camera.target.Add<Lookout>().car = car;
        _floor = getTemplate("floor", sceneRoot);
        // The walls are taken by their position in this list, so the order of the colliders in the
        // floor template matters.
        List<BoxCollider> walls = [.. _floor.GetAll<BoxCollider>()];
        _leftWall = walls[1];
        _rightWall = walls[2];
        LeaveWalls(_carHead);
    }

    /// <summary>What rolls across the road must get there.</summary>
    public void setSnowBall(SceneObject snow) => LeaveWalls(snow.Get<SphereCollider>()!);

    /// <summary>A copy of its own name, made or one that waits.</summary>
    public SceneObject getTemplate(string name, Transform parent)
    {
        if (_pool.get(name) is { } idle)
        {
            idle.Transform.SetParent(parent);
            return idle;
        }

        if (!_dicTemplate.TryGetValue(name, out var template)) throw new ArgumentException($"找不到预制体:{name}");
        var made = gameRoot.World!.Instantiate(template, parent);
        // The pool files copies under their name, and contacts are judged by it too, so a copy
        // must bear exactly the name that was asked for.
        made.Name = name;
        return made;
    }

    public void recyleTemplate(SceneObject obj) => _pool.save(obj);

    public void addChild(SceneObject child) => child.Transform.SetParent(sceneRoot);

    /// <summary>Before the level: three bridges, and the plough in the middle of the second one.</summary>
    public void showWaitScene(bool toCamera)
    {
        _showStage = Stage.SHOW_WAIT;
        _rast.clear();
        _loadIndex = -1;
        _typeIndex = 0;
        // Blocks start at index -1, so the middle of block 0 is the middle of the second one.
        car.Transform.LocalPosition = car.Transform.LocalPosition with { Z = GameDefine.BLOCK_SIZE / 2f };
        while (_blocks.Count < GameDefine.NUM_BRIDGE) addBlock(true);
        _camera.watchWait(toCamera);
        car.runCar();
    }

    public void showLevel(int levelID, List<CacheBlockData> level)
    {
        _showStage = Stage.SHOW_RUN;
        _cfg = level;
        _typeIndex = 0;
        Level = levelID;
        // The quarter turns of barriers are drawn from this, so it is set before update lays the
        // first block of the level.
        round._seed = levelID;
        car.startCar();
        _floor.Transform.LocalPosition = new(0, 0, _blocks[0].zPos);
        _camera.watchRun(true);
    }

    /// <summary>
    /// Judge sees the crash in the next update and ends a run that is still going. crashedInto
    /// stays as it was.
    /// </summary>
    public void stopCar() => car.crashCarNow();

    /// <summary>The plough has come to rest at the end.</summary>
    public void brakeFinsh() => _camera.watchWait(false);

    public void update()
    {
        var z = carZ;
        // Rounds down below zero as well: just behind the origin the block is -1, where a plain
        // cast would give 0.
        var own = (int)MathF.Floor(z / GameDefine.BLOCK_SIZE);
        while (_blocks.Count > 0 && _blocks[0].index < own - GameDefine.VIEW_MINZ) delBlock(0);
        while (_loadIndex <= own + GameDefine.VIEW_MAXZ) addBlock(_showStage == Stage.SHOW_WAIT);
        if (!car.isCrash) Plough();
        // Comes after the window has moved, because it looks for the end at a fixed place in the
        // list.
        Judge();
        DropIcicles(z);
    }

    private void loadTemplates(Transform shelf)
    {
        foreach (var template in shelf) _dicTemplate[template.Object.Name] = template.Object;
        // Hides the templates themselves; their copies hang under another parent.
        shelf.Object.SetActive(false);
    }

    private void LeaveWalls(Collider passing)
    {
        passing.Ignore(_leftWall);
        passing.Ignore(_rightWall);
    }

    private void Plough()
    {
        var middle = _carHead.Offset;
        var half = _carHead.Size / 2;
        // The two front corners of the blade on the ground, turned along with it. Together they
        // are the edge that clears the snow.
        var left = _carHead.Transform.ToWorld(new(middle.X - half.X, 0, middle.Z + half.Z));
        var right = _carHead.Transform.ToWorld(new(middle.X + half.X, 0, middle.Z + half.Z));
        _rast.push(left, right);
        // When the blade is turned, the corner that is farther ahead decides which block it has
        // reached.
        var front = (int)MathF.Floor(MathF.Max(left.Z, right.Z) / GameDefine.BLOCK_SIZE);
        foreach (var block in _blocks)
        {
            block.floor?.update(_rast);
            if (block.index != front) continue;
            // Set from the block under the blade, so bridges, crossroads and the end give no spray
            // and have the plain sound.
            car.playEffect = block.type is BlockType.BT_HOUSE or BlockType.BT_HOUSE_LCAR or BlockType.BT_HOUSE_RCAR;
            EasyMuic.playDrive(car.playEffect ? EasyMuic.DRIVE_SNOW : EasyMuic.DRIVE);
        }
    }

    /// <summary>The second block is that of the plough.</summary>
    private void Judge()
    {
        // Leaving SHOW_RUN below makes a run end once. A crash is tested before the end, so it
        // counts as a loss even when both fall in the same update.
        if (_showStage != Stage.SHOW_RUN) return;
        if (car.isCrash)
        {
            _showStage = Stage.SHOW_FAIL;
            car.playEffect = false;
            _rast.clear();
            gameRoot.Get<LevelEnter>()!.showFail();
        }
        else if (_blocks[1] is { type: BlockType.BT_END_CROSS } end)
        {
            _showStage = Stage.SHOW_WIN;
            end.type = BlockType.BT_END_CROSS2;
            var middle = end.zPos + GameDefine.BLOCK_SIZE / 2f;
            // Braking comes before showWin, and from then on contacts can no longer crash the
            // plough. It is still rolling here; brakeFinsh follows when it stands.
            car.brakeToCenter(middle);
            gameRoot.Get<LevelEnter>()!.showWin();
            getTemplate("CaiDaiRainbow", sceneRoot).Transform.LocalPosition = new(0, 0, middle);
        }
    }

    private void DropIcicles(float z)
    {
        foreach (var block in _blocks)
            foreach (var barrier in block.arBarrier)
            {
                // Passes over what does not fall, what has fallen already, and what is still too
                // far ahead.
                if (!barrier.hasEmit || barrier.emit || barrier.zPos - z > GameDefine.EMIT_STICK_DISTANCE) continue;
                var body = barrier.barrier.Get<Body3D>()!;
                body.Kind = BodyKind.Dynamic;
                body.Velocity = new(0, -20, 0);
                barrier.emit = true;
                if (barrier.effect != null) barrier.effect.setStart();
                barrier.effect = null;
            }
    }

    private void addBlock(bool isBridge)
    {
        var block = new SceneBlockVo(_loadIndex++);
        _blocks.Add(block);
        // With five planned blocks, places 0 to 4 follow the plan, 5 is the end and later ones are
        // bridges, so there is road beyond the end.
        var place = _typeIndex++;
        if (isBridge || place > _cfg.Count) Lay(BlockType.BT_BRIDGE, $"Bridge{place % GameDefine.NUM_BRIDGE + 1}");
        else if (place == _cfg.Count) Lay(BlockType.BT_END_CROSS, "HouseEnd");
        else
        {
            var plan = _cfg[place];
            block.floor = SnowFloor.create(block.zPos);
            if (plan.block is GameDefine.SnowBallRight or GameDefine.SnowBallLeft)
            {
                var toRight = plan.block == GameDefine.SnowBallRight;
                Lay(toRight ? BlockType.BT_HOUSE_LCAR : BlockType.BT_HOUSE_RCAR, $"House{plan.block}");
                var ball = block.mesh!.Get<EmitSnowBall>()!;
                // On snowball blocks barCount holds the seconds the ball grows, not a number of
                // barriers. It must be set before addSnow, which starts the wait with it.
                ball.waitTime = plan.barCount;
                ball.addSnow(toRight);
                return;
            }

            Lay(plan.block == GameDefine.Crossing ? BlockType.BT_HOUSE_CROSS : BlockType.BT_HOUSE, $"House{plan.block}");
            // arPos must hold at least barCount places.
            for (var i = 0; i < plan.barCount; i++) addBarrier2(block, plan.barID, plan.arPos[i]);
        }

        void Lay(BlockType type, string name)
        {
            // Set before the template is looked up, so an end block still ends the level when its
            // house cannot be found.
            block.type = type;
            if (Find(name) is not { } mesh) return;
            mesh.Transform.LocalPosition = new(0, 0, block.zPos);
            block.mesh = mesh;
        }
    }

    /// <summary>Without a template that is missing the road goes on.</summary>
    private SceneObject? Find(string name)
    {
        if (_dicTemplate.ContainsKey(name)) return getTemplate(name, sceneRoot);
        Engine.Log.Error($"找不到预制体:{name}");
        return null;
    }

    private void addBarrier2(SceneBlockVo block, int id, Vector3 pos)
    {
        if (Find(getBarrerName(id)) is not { } made) return;
        var isIcicle = id == -1;
        var isSnowman = id == -2;
        var place = made.Transform;
        place.LocalScale = new(getBarrerScale(id));
        place.LocalEuler = new(0, getBarrerRot(id), 0);
        // A snowman stands in the middle whatever X the plan gives. Icicles in one block hang one
        // higher than the barrier before: with none there yet at 10, the next at 11.
        place.LocalPosition = isSnowman ? new(0, 0, pos.Z + block.zPos) : new(pos.X, isIcicle ? block.arBarrier.Count + 10 : pos.Y, pos.Z + block.zPos);
        var body = made.Get<Body3D>()!;
        // The plough crashes into what is kinematic and pushes aside what is dynamic. Kind and
        // motion are set anew because a copy from the pool may have been falling or pushed before.
        body.Kind = isIcicle || isSnowman ? BodyKind.Kinematic : BodyKind.Dynamic;
        body.Velocity = default;
        body.Spin = default;
        var barrier = new BarrierVo { barrier = made, zPos = place.LocalPosition.Z, hasEmit = isIcicle };
        block.arBarrier.Add(barrier);
        if (!isIcicle) return;
        var warning = getTemplate("EffectDanger", sceneRoot);
        // On the road right below the icicle. DropIcicles starts it when the icicle is let go.
        warning.Transform.LocalPosition = place.LocalPosition with { Y = 0.5f };
        barrier.effect = warning.Get<AutoRecyle>()!;
        barrier.effect.keepTime = 0.5f;
        barrier.effect.startDida = false;
    }

    /// <summary>
    /// Zero falls to the last case and gives "broke0"; -16 gives "broke16".
    /// </summary>
    private static string getBarrerName(int barId) => barId switch
    {
        -2 => GameDefine.SNOWMAN,
        -1 => GameDefine.STICK_NAME,
        > 0 => $"car{barId}",
        _ => $"broke{-barId}",
    };

    private float getBarrerScale(int barId) => barId switch { -2 => 2, -1 => GameDefine.STICK_SCALE, > 0 => car.Transform.LocalScale.X, _ => 1 };

    /// <summary>
    /// A snowman is turned round to face the coming plough, since he throws forwards. Others get a
    /// quarter turn: a draw of 0.6 gives 2.4, cut to 2, so 180 degrees. The two fixed cases draw
    /// nothing and leave the sequence as it is.
    /// </summary>
    private float getBarrerRot(int barId) => barId switch { -16 => 0, -2 => 180, _ => 90 * (int)(round.rand() * 4) };

    private void delBlock(int index)
    {
        var block = _blocks[index];
        _blocks.RemoveAt(index);
        // There is no mesh when its template was not found.
        if (block.mesh != null) recyleTemplate(block.mesh);
        block.floor?.remove();
        foreach (var barrier in block.arBarrier) recyleTemplate(barrier.barrier);
    }
}

/// <summary>A block that lies on the road.</summary>
public sealed class SceneBlockVo(int index)
{
    public SceneObject? mesh;
    public BlockType type;

    /// <summary>None on bridges.</summary>
    public SnowFloor? floor;

    public int index { get; } = index;
    /// <summary>
    /// The near edge: the block reaches from here to one BLOCK_SIZE further.
    /// </summary>
    public float zPos => index * GameDefine.BLOCK_SIZE;
    public List<BarrierVo> arBarrier { get; } = [];
}

/// <summary>Something that stands in the way.</summary>
public sealed class BarrierVo
{
    public required SceneObject barrier;
    public float zPos;

    /// <summary>It falls when the plough comes.</summary>
    public bool hasEmit;

    /// <summary>It has fallen.</summary>
    public bool emit;

    /// <summary>Shows where it will fall.</summary>
    public AutoRecyle? effect;
}

/// <summary>Copies that wait, by name.</summary>
public sealed class ObjectPool
{
    private readonly Dictionary<string, IdleThings> _dicNodes = [];

    public void save(SceneObject node)
    {
        if (!_dicNodes.TryGetValue(node.Name, out var waiting)) _dicNodes.Add(node.Name, waiting = new());
        waiting.Keep(node);
    }

    /// <summary>
    /// Null tells getTemplate to make a new copy.
    /// </summary>
    public SceneObject? get(string name) => _dicNodes.TryGetValue(name, out var waiting) ? waiting.Take() : null;
}
