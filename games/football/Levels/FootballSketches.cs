/*
 * Makes the set pieces in a separate World that is closed when they are done. Draw puts each Piece
 * down as figures, a ball and a camera; MakeModel builds one model with room for everybody;
 * AutoCreateLevel joins the two, and Finish adds what a sketch cannot show and returns a
 * switched-off copy. The sketches and the results are both taken in the order of Piece.All, so
 * each result gets its own hint, wall and passes.
 */
using ZodeRivizaze;

namespace Content.FootballGame;

/// <summary>Turns each situation into a sketch of coloured figures, and lets the game's own tools make set pieces of the sketches.</summary>
internal sealed class FootballSketches(World yard)
{
    /// <summary>
    /// The most that any situation uses: two mates, and five rivals in "Snow wall". A situation
    /// with more needs higher numbers here, as the model has no further men to give.
    /// </summary>
    private const int Mates = 2, Rivals = 5;

    /// <summary>
    /// One pair for tools and figures alike: the colour of a figure tells its side, so both must
    /// use these same two materials.
    /// </summary>
    private readonly Material blue = new("lit"), red = new("lit");

    /// <param name="goal">Where its line is.</param>
    public static SceneObject[] Make(float goal)
    {
        var yard = new World();
        using (yard.Use())
        {
            var made = new FootballSketches(yard).MakeAll(goal);
            // MakeAll has filled its array by now. A query that ran later would look for its
            // objects in a closed world.
            yard.Close();
            return made;
        }
    }

    private SceneObject[] MakeAll(float goal)
    {
        var tools = yard.Create<AutoCreateLevel>("Tools");
        tools.blueMaterial = blue;
        tools.redMaterial = red;
        tools.tempPrefab = MakeModel();
        // Model, materials and sketches must all be in place before AutoSetListData runs.
        tools.levelDataSets.AddRange(Piece.All.Select(piece => Draw(piece, goal)));
        tools.AutoSetListData();
        return [.. Piece.All.Select(piece =>
        {
            // One call copies the model, the next one fills it.
            tools.OnCreateAction();
            tools.OnCreateAction();
            return Finish(tools.temp!, piece);
        })];
    }

    private LevelDataSet Draw(Piece piece, float goal)
    {
        var sketch = yard.Create<LevelDataSet>(piece.Name);
        var ball = At(piece.Ball);
        // Direction of the shooter's look, of length 1. Face must differ from Ball, or there is no
        // direction and the positions become NaN.
        var way = Vector3.Normalize(At(piece.Face) - ball);
        Figure("Keeper", red, At(piece.Keeper), ball);
        foreach (var rival in piece.Rivals) Figure("Rival", red, At(rival), ball);
        // He stands half a unit behind the ball, on the line of his look. In "Sharp angle" the
        // ball is at (4, 4.02) and the look about (-0.75, 0.66), so he stands near (4.38, 3.69).
        var shooter = Figure("Shooter", blue, ball - way * 0.5f, ball);
        // The ball hangs under the shooter, but its place is set in the world, 0.2 up, which is
        // its radius. Its name comes from the sketch, as does the camera's.
        yard.Create(sketch.ballName, shooter).Transform.Position = ball + new Vector3(0, 0.2f, 0);
        foreach (var mate in piece.Mates) Figure("Mate", blue, At(mate), ball);
        var eye = yard.Create<Camera>(sketch.cameraName, sketch.Transform).Transform;
        eye.Position = ShootBallController.PlaceBehind(ball, way);
        eye.LookAt(ball + way * 4);
        return sketch;

        // Moves a place so that the situation's goal falls on the real line: with Far = 12 and the
        // line at 9.52, a ball at 0 lands at z = -2.48.
        Vector3 At(Vector2 place) => new(place.X, 0, goal - piece.Far + place.Y);

        Transform Figure(string name, Material kit, Vector3 place, Vector3 looksAt)
        {
            var figure = yard.Create(name, sketch.Transform, typeof(Animator), typeof(MeshRenderer));
            figure.Get<MeshRenderer>()!.Material = kit;
            figure.Transform.SetPose(place, Rotation.Towards(looksAt - place));
            return figure.Transform;
        }
    }

    /// <summary>Everybody who could be needed.</summary>
    private TempModel MakeModel()
    {
        var root = yard.Create("Set piece");
        // Switched off before any component is added, so the model is put together while inactive.
        root.SetActive(false);
        var model = root.Add<TempModel>();
        var item = root.Add<LevelItem>();
        root.Add<LevelData>();
        model.levelItem = item;
        model.footballTarn = yard.Create("Ball", root.Transform).Transform;
        item.gameCamera = yard.Create<Camera>("Camera", root.Transform);
        item.gameCamera.FieldOfView = 46;
        item.gameCamera.Object.Add<CameraFollow>();
        item.gameCamera.Object.Add<SoundListener>();
        var referee = item.matchManager = yard.Create<MatchManager>("Referee", root.Transform);
        referee.teamHome = Side("Home", true);
        referee.teamAway = Side("Away", false);
        model.shootPlayer = Footballer(referee.teamHome, TeamType.Blue);
        for (var i = 0; i < Mates; i++) model.blueTeams.Add(Footballer(referee.teamHome, TeamType.Blue));
        for (var i = 0; i < Rivals; i++) model.redTeams.Add(Footballer(referee.teamAway, TeamType.Red));
        model.goalKeeperFsm = Person(referee.teamAway, TeamType.Red, 0.5f).Add<GoalKeeperFSM>();
        return model;

        Team Side(string name, bool isOurs)
        {
            var side = yard.Create(name, root.Transform);
            side.Add<TeamFSM>();
            var team = side.Add<Team>();
            team.IsPlayer = isOurs;
            return team;
        }

        InFieldPlayerFSM Footballer(Team side, TeamType shirt)
        {
            // Reach for the ball: 0.625 for ours and 0.45 for theirs; their keeper gets 0.5 below.
            var machine = Person(side, shirt, shirt == TeamType.Blue ? 0.625f : 0.45f).Add<InFieldPlayerFSM>();
            // The usual state for everybody; Finish changes it for the shooter and the men in the
            // wall.
            machine.defaultState = InFieldPlayerFSM.DefaultState.IdleStateInField;
            return machine;
        }

        SceneObject Person(Team side, TeamType shirt, float reach)
        {
            var person = yard.Create("Person", side.Transform);
            person.Add<FootballPlayerSkin>().teamType = shirt;
            var player = person.Add<Player>();
            player.pickRadius = reach;
            player._distanceThreatMax = 1.2f;
            // Ours come to meet a pass, theirs only notice what comes near.
            player.property.scanRadius = shirt == TeamType.Blue ? 3 : 1.3f;
            return person;
        }
    }

    /// <summary>
    /// Order matters here: the spare men go first, the lists of the model are used next, SetData
    /// follows once the states and passes are set, and only then is TempModel removed, since
    /// nothing after it needs the lists.
    /// </summary>
    private SceneObject Finish(TempModel model, Piece piece)
    {
        model.ClearRecyclingObjects();
        model.shootPlayer.defaultState = InFieldPlayerFSM.DefaultState.ShootBallState;
        // Relies on redTeams keeping the order of piece.Rivals: with Wall = 2 the first two get
        // this state and the others stay as they were.
        for (var i = 0; i < piece.Wall; i++) model.redTeams[i].defaultState = InFieldPlayerFSM.DefaultState.InitMainState;
        foreach (var (from, to) in piece.Passes) model.blueTeams[from].Object.Add<PassBallToTarget>().target = model.blueTeams[to].Get<Player>();
        var root = model.Object;
        var eye = root.Get<LevelItem>()!.gameCamera;
        // The camera looks downwards, so its height is dropped and the rest brought back to length
        // 1. The result points 4 ahead along the ground, the same distance at which Draw aims the
        // camera.
        eye.Get<CameraFollow>()!.lookAhead = Vector3.Normalize(eye.Transform.Forward with { Y = 0 }) * 4;
        root.Get<LevelData>()!.SetData();
        model.DestroyNow();
        root.Add<GameSigns>().HasButtons = false;
        root.Get<GameSigns>()!.Hint = piece.Hint;
        var made = root.Copy();
        made.Name = piece.Name;
        made.SetActive(false);
        return made;
    }
}
