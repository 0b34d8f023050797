namespace ZodeRivizaze;

/// <summary>A sketch of a set piece: figures in two colours, the ball before the first blue one, and a camera.</summary>
public sealed class LevelDataSet : Component
{
    public Material redMaterial = null!;
    public Material blueMaterial = null!;
    public string ballName = "football";
    public string cameraName = "Main Camera 01";

    private Animator[] animators = [];

    public sealed class LevelData
    {
        public Transform? shootPlayerTran, goalPlayerTran, footballTran;
        public List<Transform> redplayerTrans = [], blueplayerTrans = [];
    }

    [NotStored] public LevelData? levelData;

    public Camera? mainCamera { get; private set; }

    public void Init(Material blue, Material red)
    {
        blueMaterial = blue;
        redMaterial = red;
        Init();
    }

    public void Init()
    {
        mainCamera = Transform.Find(cameraName)!.Get<Camera>();
        Log.Info($"--->{mainCamera}");
        animators = Object.GetAllBelow<Animator>(true);
        levelData ??= new();
        levelData.redplayerTrans.Clear();
        levelData.blueplayerTrans.Clear();
        foreach (var figure in animators)
        {
            var kit = figure.GetBelow<MeshRenderer>(true)!.Material;
            if (kit == redMaterial)
            {
                if (levelData.redplayerTrans.Count == 0) levelData.goalPlayerTran = figure.Transform;
                levelData.redplayerTrans.Add(figure.Transform);
            }
            else if (kit == blueMaterial)
            {
                if (levelData.blueplayerTrans.Count == 0)
                {
                    if (figure.Transform.Find(ballName) is { } ball) levelData.footballTran = ball;
                    levelData.shootPlayerTran = figure.Transform;
                }

                levelData.blueplayerTrans.Add(figure.Transform);
            }
        }
    }
}

/// <summary>Makes a set piece of each sketch: a call of <see cref="OnCreateAction"/> copies the model, the next one fills it.</summary>
public sealed class AutoCreateLevel : Component
{
    private static readonly PerGame<int> count = new(() => 0);
    private static readonly PerGame<Action?> onClickAction = new(() => null);

    public List<LevelDataSet> levelDataSets = [];
    public TempModel tempPrefab = null!;
    public Material blueMaterial = null!;
    public Material redMaterial = null!;
    public TempModel? target;
    public LevelDataSet? levelDataSetTarget;

    /// <summary>The next sketch.</summary>
    [NotStored] public int id;

    /// <summary>The copy that was made last.</summary>
    public TempModel? temp { get; private set; }

    public LevelDataSet? curLevelDataSet { get; private set; }

    public TempModel CreateTempMode()
    {
        var made = World.Instantiate(tempPrefab);
        made.Object.Name = $"TempMode{count.Value++}";
        return made;
    }

    public void AutoSetListData()
    {
        foreach (var sketch in levelDataSets) sketch.Init(blueMaterial, redMaterial);
        Log.Info("----->设置数据完成！");
    }

    public void OnCreateAction()
    {
        onClickAction.Value ??= CreateTemp;
        onClickAction.Value();
    }

    public void CreateTemp()
    {
        temp = CreateTempMode();
        onClickAction.Value = ApplyDataToTemp;
    }

    public void ApplyDataToTemp()
    {
        if (id >= levelDataSets.Count) return;
        curLevelDataSet = levelDataSets[id];
        temp!.Apply(curLevelDataSet.Object.Name + "B", curLevelDataSet.levelData!, curLevelDataSet.mainCamera!.Transform);
        Log.Info($"{id}--->{curLevelDataSet} {temp}");
        id++;
        onClickAction.Value = CreateTemp;
    }

    public void SetTarget()
    {
        target!.Apply(levelDataSetTarget!.Object.Name + "A", levelDataSetTarget.levelData!, levelDataSetTarget.mainCamera!.Transform);
        Log.Info("设置成功！！！");
    }
}

/// <summary>A set piece with everybody on the pitch, who are put where a sketch wants them. Who is not needed is set aside.</summary>
public sealed class TempModel : Component
{
    private const float BallAhead = 0.5f;

    public List<InFieldPlayerFSM> blueTeams = [];
    public List<InFieldPlayerFSM> redTeams = [];
    public GoalKeeperFSM goalKeeperFsm = null!;
    public InFieldPlayerFSM shootPlayer = null!;
    public LevelItem levelItem = null!;
    public Transform footballTarn = null!;

    [NotStored] public List<SceneObject> RecyclingObjects = [];

    public void SetPosAndRotate(Transform player, Transform target) => player.SetPose(target.Position, target.Rotation);

    public void Apply(string name, LevelDataSet.LevelData levelData, Transform mainCamera)
    {
        SetPosAndRotate(levelItem.gameCamera.Transform, mainCamera);
        levelItem.footBallTran = footballTarn;
        SetPosAndRotate(footballTarn, levelData.footballTran!);
        SetPosAndRotate(shootPlayer.Transform, levelData.shootPlayerTran!);
        var ball = footballTarn.Position;
        var shooter = shootPlayer.Transform.Position;
        footballTarn.Position = (shooter + Vector3.Normalize((ball - shooter).Flat()) * BallAhead) with { Y = ball.Y };
        SetBluePosition(levelData.blueplayerTrans);
        SetPosAndRotate(goalKeeperFsm.Transform, levelData.goalPlayerTran!);
        SetRedPosition(levelData.redplayerTrans);
        Object.Name = name;
    }

    /// <summary>The first one of the sketch is the shooter.</summary>
    public void SetBluePosition(List<Transform> places) => Place(blueTeams, places);

    /// <summary>The first one of the sketch is the goalkeeper.</summary>
    public void SetRedPosition(List<Transform> places) => Place(redTeams, places);

    public void ClearRecyclingObjects()
    {
        foreach (var thing in RecyclingObjects) thing.DestroyNow();
    }

    private void Place(List<InFieldPlayerFSM> team, List<Transform> places)
    {
        for (var i = 0; i + 1 < places.Count; i++) SetPosAndRotate(team[i].Transform, places[i + 1]);
        for (var i = Math.Max(places.Count - 1, 0); i < team.Count; i++)
        {
            team[i].Object.Name = "delete";
            team[i].Object.SetActive(false);
            RecyclingObjects.Add(team[i].Object);
        }
    }
}

/// <summary>Gives the set pieces other goalkeepers, who can do what the old ones could.</summary>
public sealed class ReplaceMode : Component
{
    public List<SceneObject> players = [];
    public List<LevelItem> LevelItems = [];
    public int targetCount;
    public int tempCount;

    public void Test()
    {
        for (var i = 0; i < LevelItems.Count; i++)
        {
            var body = players[i];
            var old = LevelItems[i].goalKeeperFsm!.Get<Player>()!;
            body.Transform.SetParent(old.Transform.Parent);
            body.Transform.SetPose(old.Transform.Position, old.Transform.Rotation);
            old.Object.Name = "delete";
            var player = body.Get<Player>()!;
            player.pickRadius = old.pickRadius;
            player.property = old.property;
            player.speed = old.speed;
            player.DistanceThreatMax = old.DistanceThreatMax;
        }
    }

    protected override void OnAuthored() => (tempCount, targetCount) = (players.Count, LevelItems.Count);
}
