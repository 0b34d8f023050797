namespace GrowArena;

/// <summary>Follows the player, farther away the larger he is; looks at the duel from the side, and walks round the winner.</summary>
public sealed class ArenaCameraManager : TrailingCamera
{
    private const float IntroTime = 0.8f, FightTime = 0.8f, WinTime = 0.7f, RoundSpeed = 30, First = 1.2f;

    /// <summary>Half of what lies between the two who fight, and how they turn to us.</summary>
    private const float Apart = 1.85f, Turned = 32;

    private const float FightDistance = 19, FightView = 34, FightDown = 6, Room = 10;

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
        Transform.MoveTo(middle + new Vector3(0, height + 0.4f, -FightDistance), FightTime).Ease(Ease.Linear);
        Transform.TurnTo(new Vector3(FightDown, 0, 0), FightTime).Ease(Ease.Linear).OnDone(PageGame.Instance!.FinalFight);
    }

    public void FinalFightOver()
    {
        around = Game.player.Transform.Position;
        var front = Game.player.Transform.Forward;
        var size = Creature.Height * Game.player.Transform.LocalScale.X;
        (post, face) = (front * (size * 3.2f) + new Vector3(0, size * 0.8f, 0), around + new Vector3(0, size * 0.55f, 0));
        Transform.MoveTo(around + post, WinTime).Ease(Ease.Linear);
        Transform.TurnTo(Rotation.Towards(face - around - post), WinTime).Ease(Ease.Linear).OnDone(() => isFinalRotate = Enabled = true);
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
    /// <summary>Four, from the weakest to the boss.</summary>
    public List<SceneObject> enemyPres = [];

    /// <summary>So much has the player eaten.</summary>
    [field: NotStored] public int Eaten { get; set; }

    public void PlayEatAudio() => World.Sounds.Play("munch");

    public void PlayEatEnemyAudio() => World.Sounds.Play("gulp");

    public void PlayEatPoisonAudio() => World.Sounds.Play("poison");

    public void PlayDestroyAudio() => World.Sounds.Play("leaves", 0.6f);

    public void PlayAttack() => World.Sounds.Play("bite");
}

/// <summary>Tags, bars, and what one may become.</summary>
public sealed class UIGame : ComponentSingleton<UIGame>
{
    private static readonly Color Unknown = Color.Rgb(0x1B1236, 0.75f);

    public ArenaBoard board = null!;

    /// <summary>Pictures of the four shapes.</summary>
    public List<Image> ages = [];

    private readonly List<HPSlider> sliderList = [], shown = [];
    private Transform canvas = null!;

    public ArenaTag Add(string name, Color color, string portrait, bool isPlayer = false)
    {
        if (isPlayer) board.Middle = ArenaGameManager.Instance!.player.Transform;
        return board.Add(name, color, portrait, isPlayer);
    }

    public void Remove(ArenaTag? tag)
    {
        if (tag is not null) board.Remove(tag);
    }

    public void ShowAge(int age)
    {
        for (var i = 0; i < ages.Count; i++) ages[i].Color = i <= age ? Color.White : Unknown;
        ages[age].Transform.PunchScale(new(0.6f), 0.5f);
    }

    public HPSlider GetSlider()
    {
        var slider = sliderList.Count > 0 ? sliderList[^1] : new(new(World.Assets), canvas);
        sliderList.Remove(slider);
        shown.Add(slider);
        return slider;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        canvas = Widgets.Canvas(World, "Bars", 55).Transform;
        canvas.SetParent(Transform, keepPose: false);
    }

    protected override void OnLateUpdate()
    {
        for (var i = shown.Count - 1; i >= 0; i--)
        {
            if (shown[i].Step(World.MainCamera!, Clock.Delta)) continue;
            sliderList.Add(shown[i]);
            shown.RemoveAt(i);
        }
    }
}

/// <summary>How much is left of something hard. It fades when nobody bites any more.</summary>
public sealed class HPSlider
{
    private const float FadeTime = 0.3f;

    private readonly Bar slider;
    private readonly CanvasGroup group;
    private readonly Text txt_HP;
    private Vector3 place;
    private float left;
    private bool isLeft;

    internal HPSlider(Widgets widgets, Transform canvas)
    {
        slider = widgets.Bar(canvas, "theirs", new(120, 28));
        group = slider.Object.GetOrAdd<CanvasGroup>();
        txt_HP = widgets.PictureLabel(slider.Transform, "", 20);
    }

    public void Show(Vector3 over, int now, int most, int lost, float seconds)
    {
        (place, left, isLeft) = (over, seconds, false);
        txt_HP.Content = $"{now}/{most}";
        slider.Value = now / (float)most;
        slider.Object.SetActive(true);
        FlyingText.Show(slider.World, $"-{lost}", over + new Vector3(0, 0.5f, 0), 0.6f);
    }

    /// <summary>What it told of is gone: another one can have it when it has faded.</summary>
    public void Leave() => isLeft = true;

    /// <returns>Whether it is still used.</returns>
    internal bool Step(Camera eye, float seconds)
    {
        left -= seconds;
        if (slider.Object.IsSelfActive)
        {
            var seen = eye.WorldToScreen(place);
            slider.Transform.Position = new(seen.X, seen.Y, 0);
            group.Opacity = Math.Clamp(1 + left / FadeTime, 0, 1);
            if (left < -FadeTime) slider.Object.SetActive(false);
        }

        return !isLeft || slider.Object.IsSelfActive;
    }
}
