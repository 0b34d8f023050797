namespace GrowArena;

/// <summary>Follows the player, farther away the larger he is; looks at the duel from the side, and walks round the winner.</summary>
public sealed class ArenaCameraManager : TrailingCamera
{
    private const float IntroTime = 0.8f, FightTime = 0.8f, WinTime = 0.7f, RoundSpeed = 30, First = 1.2f;

    /// <summary>Half of what lies between the two who fight, and how they turn to us.</summary>
    private const float Apart = 1.85f, Turned = 32;

    private const float FightDistance = 19, FightView = 34, FightDown = 6, FightLift = 0.9f, Room = 10;

    /// <summary>What stands far behind a fight.</summary>
    public SceneObject scenery = null!;

    private float intro;
    private Vector3 around, face, post;
    private float turned;

    public static ArenaCameraManager? Instance => Only<ArenaCameraManager>.Instance;

    public bool canFollow => Enabled;
    public bool isFinalRotate { get; private set; }

    private static ArenaGameManager Game => ArenaGameManager.Instance!;

    public void GameStart() => intro = Math.Max(intro, 0.001f);

    public void StopFollow()
    {
        if (!isFinalRotate) Enabled = false;
    }

    /// <summary>Both step aside, and everything between them makes room.</summary>
    public void ShowDuel(Player player, Enemy boss)
    {
        Enabled = false;
        var middle = (player.Transform.Position + boss.Transform.Position) / 2;
        ItemManager.Instance!.Clear(middle, Room);
        var apart = new Vector3(Apart * (0.7f + 0.3f * player.Transform.LocalScale.X), 0, 0);
        player.Transform.MoveTo(middle - apart, FightTime / 2);
        boss.Transform.MoveTo(middle + apart, FightTime / 2);
        player.Transform.TurnTo(new Vector3(0, 90 + Turned, 0), FightTime / 2);
        boss.Transform.TurnTo(new Vector3(0, 270 - Turned, 0), FightTime / 2);
        scenery.SetActive(true);
        scenery.Transform.Position = middle;
        var height = Creature.Height / 2 + MathF.Tan(FightDown * MathF.PI / 180) * FightDistance;
        var eye = Get<Camera>()!;
        eye.FieldOfViewTo(FightView, FightTime);
        Transform.MoveTo(middle + new Vector3(0, height + FightLift, -FightDistance), FightTime).Ease(Ease.Linear);
        Transform.TurnTo(new Vector3(FightDown, 0, 0), FightTime).Ease(Ease.Linear).OnDone(PageGame.Instance!.FinalFight);
    }

    public void FinalFightOver()
    {
        around = Game.player.Transform.Position;
        var front = Game.player.Transform.Forward;
        var size = Creature.Height * Game.player.Transform.LocalScale.X;
        post = front * (size * 4) + new Vector3(0, size * 0.8f, 0);
        face = around + new Vector3(0, size * 0.7f, 0);
        Transform.MoveTo(around + post, WinTime).Ease(Ease.Linear);
        Transform.TurnTo(Rotation.Towards(face - around - post), WinTime).Ease(Ease.Linear).OnDone(() =>
        {
            isFinalRotate = Enabled = true;
            Game.player.DropPanel();
            // So near to the eye that it stays above the ground when the eye leans down.
            FlyingText.Show(World, "Chomp!", around + front * (size * 2.6f) + new Vector3(0, size * 0.52f, 0), size * 0.066f, seconds: 0.7f, with: Transform);
        });
    }

    protected override void OnCreate() => Only<ArenaCameraManager>.Instance = this;

    protected override void OnStart()
    {
        Target = Game.player.Transform;
        Game.failedEvent.Add(StopFollow);
    }

    protected override Vector3 Goal()
    {
        var size = Target!.LocalScale.X;
        return Target.Position + Offset * Maths.Blend(1, MathF.Abs(size - 0.5f) + First, Ease.QuadOut.At(intro));
    }

    protected override void OnLateUpdate()
    {
        if (isFinalRotate)
        {
            turned += RoundSpeed * Clock.Delta;
            var place = around + Vector3.Transform(post, Rotation.FromEuler(0, turned, 0));
            Transform.SetPose(place, Rotation.Towards(face - place));
            return;
        }

        if (intro > 0) intro = Math.Min(1, intro + Clock.Delta / IntroTime);
        base.OnLateUpdate();
    }
}

/// <summary>The rivals, and all that is heard of eating.</summary>
public sealed class ArenaGameData : ComponentSingleton<ArenaGameData>
{
    public HPSlider hpSliderPre = null!;
    public NumberText numberTextPre = null!;
    public LevelPanel levelPanelPre = null!;
    public Arrow arrowPre = null!;

    /// <summary>Four, from the weakest to the boss.</summary>
    public List<SceneObject> enemyPres = [];

    /// <summary>Grounds, one after the other; later levels have that of the tile itself.</summary>
    public List<Material> planeMats = [];

    /// <summary>So many levels share one.</summary>
    public int planeLevels = 12;

    /// <summary>So much has the player eaten.</summary>
    [field: NotStored] public int Eaten { get; set; }

    /// <summary>Lays what belongs to the level.</summary>
    public void Cover(SceneObject ground)
    {
        var index = (ArenaGameManager.Instance!.levelID - 1) / planeLevels;
        if (index < planeMats.Count) ground.GetBelow<MeshRenderer>(inactive: true)!.Material = planeMats[index];
    }

    public void PlayEatAudio() => World.Sounds.Play("munch");

    public void PlayEatEnemyAudio() => World.Sounds.Play("gulp");

    public void PlayEatPoisonAudio() => World.Sounds.Play("poison");

    public void PlayDestroyAudio() => World.Sounds.Play("leaves", 0.6f);

    public void PlayAttack() => World.Sounds.Play("bite");
}
