namespace GrowArena;

/// <summary>What lies over the meadow: numbers, bars, ways to those who are out of sight, and what one may become.</summary>
public sealed class UIGame : ComponentSingleton<UIGame>
{
    private static readonly Color Unknown = Color.Rgb(0x1B1236, 0.75f);

    /// <summary>Where new markers go.</summary>
    public Transform sliderArea = null!, numberArea = null!, levelPanelArea = null!;

    /// <summary>Pictures of the four shapes.</summary>
    public List<Image> ages = [];

    /// <summary>These wait for their next use.</summary>
    public List<HPSlider> sliderList { get; } = [];

    /// <inheritdoc cref="sliderList"/>
    public List<NumberText> numberList { get; } = [];

    private static ArenaGameData Data => ArenaGameData.Instance!;

    public HPSlider GetSlider() => Take(sliderList, Data.hpSliderPre, sliderArea);

    public NumberText GetNumberText() => Take(numberList, Data.numberTextPre, numberArea);

    public LevelPanel GetLevelPanel() => World.Instantiate(Data.levelPanelPre, levelPanelArea);

    public void ShowAge(int age)
    {
        for (var i = 0; i < ages.Count; i++) ages[i].Color = i <= age ? Color.White : Unknown;
        ages[age].Transform.PunchScale(new(0.6f), 0.5f);
    }

    private T Take<T>(List<T> idle, T template, Transform area) where T : Component
    {
        if (idle.Count == 0) return World.Instantiate(template, area);
        var taken = idle[^1];
        idle.RemoveAt(idle.Count - 1);
        taken.Object.SetActive(true);
        return taken;
    }
}

/// <summary>The level of a creature, over its head: red when it is larger than the player.</summary>
[Order(600)]
public sealed class LevelPanel : Component
{
    public static readonly Color Danger = Color.Rgb(0xE0402F);

    private static readonly Color Ours = Color.Rgb(0x2F86F0);

    public Text txt_Level = null!;
    public Image img_Bg = null!;

    private Transform? followTarget;
    private Creature? owner;
    private Color originColor;
    private (int, bool, float) written;

    public bool isPlayerPanel { get; private set; }

    /// <summary>How large its letters are.</summary>
    [field: NotStored] public float Size { get; set; } = 34;

    /// <param name="pl">The player, or</param>
    /// <param name="en">a rival.</param>
    public void SetPanel(Transform followTrans, Player? pl, Enemy? en)
    {
        followTarget = followTrans;
        isPlayerPanel = pl != null;
        owner = pl != null ? pl : en;
        if (isPlayerPanel) img_Bg.Color = Ours;
        OnLateUpdate();
    }

    protected override void OnCreate() => originColor = img_Bg.Color;

    protected override void OnLateUpdate()
    {
        if (followTarget == null || owner == null) return;
        img_Bg.Enabled = txt_Level.Enabled = ((Rectangle)Transform).PutOver(followTarget.Position);
        var isStronger = owner is Enemy enemy && enemy.IsStronger;
        if (written == (owner.level, isStronger, Size)) return;
        written = (owner.level, isStronger, Size);
        txt_Level.Content = isStronger ? $"{owner.level}!" : $"{owner.level}";
        txt_Level.Size = Size;
        ((Rectangle)Transform).Size = new(Size * (1.1f + 0.62f * txt_Level.Content.Length), Size * 1.4f);
        if (!isPlayerPanel) img_Bg.Color = isStronger ? Danger : originColor;
    }
}

/// <summary>Rises from a marker and says what was won or lost. What comes in quick succession is shown as one sum.</summary>
[Order(610)]
public sealed class NumberText : Component
{
    private const float RiseTime = 0.8f, Rise = 25, GainSize = 46, LossSize = 38;

    private static readonly Color Good = Color.Rgb(0x7DFF9A), Bad = Color.Rgb(0xFF6B5A);

    public Text txt_Num = null!;

    private Rectangle? downTrans;
    private Tween? tween_Move;
    private int tempValue;

    /// <param name="levelPanelTrans">The marker above which it stands.</param>
    public void Init(Transform levelPanelTrans)
    {
        downTrans = (Rectangle)levelPanelTrans;
        Stop();
    }

    public void ShowText(int value)
    {
        tempValue += value;
        tween_Move?.Kill();
        (txt_Num.Content, txt_Num.Color, txt_Num.Size) = tempValue < 0 ? ($"{tempValue}", Bad, LossSize) : ($"+{tempValue}", Good, GainSize);
        txt_Num.Rectangle.AnchoredPosition = Vector2.Zero;
        txt_Num.Object.SetActive(true);
        OnLateUpdate();
        tween_Move = txt_Num.Rectangle.SlideTo(new(0, Rise), RiseTime).OnDone(Stop);
    }

    /// <summary>Somebody else may have it.</summary>
    public void Leave()
    {
        tween_Move?.Kill();
        downTrans = null;
        Object.SetActive(false);
        UIGame.Instance!.numberList.Add(this);
    }

    protected override void OnLateUpdate()
    {
        if (downTrans == null) return;
        var own = (Rectangle)Transform;
        own.Position = downTrans.Position + new Vector3(0, (downTrans.Height + own.Height) / 2 * own.WorldScale.Y, 0);
    }

    private void Stop()
    {
        tempValue = 0;
        txt_Num.Object.SetActive(false);
    }
}

/// <summary>How much is left of something hard. It fades when nobody bites any more.</summary>
[Order(600)]
public sealed class HPSlider : Component
{
    private const float FadeTime = 0.3f;

    public Bar slider = null!;
    public Text txt_HP = null!;
    public CanvasGroup group = null!;

    private Transform? followTrans;

    public void InitSlider(Transform target)
    {
        followTrans = target;
        slider.Show(1);
        OnLateUpdate();
    }

    public void Show(int now, int most)
    {
        txt_HP.Content = $"{now}/{most}";
        slider.Value = now / (float)most;
        ShowSlider();
    }

    public void ShowSlider()
    {
        group.KillTweens();
        group.Opacity = 1;
    }

    public Tween HideSlider() => group.OpacityTo(0, FadeTime).Ease(Ease.Linear);

    /// <summary>What it told of is gone: when it has faded, another one can have it.</summary>
    public void RetrunSlider()
    {
        followTrans = null;
        HideSlider().OnDone(() =>
        {
            Object.SetActive(false);
            UIGame.Instance!.sliderList.Add(this);
        });
    }

    protected override void OnLateUpdate()
    {
        if (followTrans != null) ((Rectangle)Transform).PutOver(followTrans.Position);
    }
}

/// <summary>Lies over the player; round it stand the faces of those who are out of sight.</summary>
[Order(600)]
public sealed class ArrowPanel : ComponentSingleton<ArrowPanel>
{
    /// <summary>So far apart two faces are, from side to side and up and down.</summary>
    private const float Wide = 150, High = 84;

    /// <summary>From the middle of the screen: below there are hints.</summary>
    private const float Lowest = -420;

    public Arrow GetArrow() => World.Instantiate(ArenaGameData.Instance!.arrowPre, Transform);

    /// <summary>Moves a place away from the faces that have theirs already.</summary>
    public Vector2 MakeRoom(Arrow arrow, Vector2 place)
    {
        place.Y = MathF.Max(place.Y, Lowest - Transform.LocalPosition.Y);
        for (var i = 0; i < Transform.ChildCount && Transform[i] != arrow.Transform; i++)
        {
            var other = Transform[i];
            if (other.Get<Arrow>() is not { IsShown: true }) continue;
            var way = place - other.LocalPosition.AsVector2();
            if (MathF.Abs(way.X) < Wide && MathF.Abs(way.Y) < High) place.Y = other.LocalPosition.Y + High;
        }

        return place;
    }

    protected override void OnLateUpdate() => ((Rectangle)Transform).PutOver(ArenaGameManager.Instance!.player.Transform.Position);
}

/// <summary>Points to a rival who is out of sight, with his face and number: green for those whom one can eat.</summary>
[Order(610)]
public sealed class Arrow : Component
{
    /// <summary>Dots beyond the edge of the screen from which on it is needed, and to its own place from there.</summary>
    private const float Outside = 150, Margin = 80;

    /// <summary>The player himself is tall.</summary>
    private const float Above = 1.8f;

    private static readonly Vector2 TipWay = new(82, 48);

    private static readonly Color Harmless = Color.Rgb(0x2CA56F);

    public SceneObject shown = null!, txt_Boss = null!;
    public Image img_Bg = null!, face = null!;
    public Text txt_Level = null!;

    /// <summary>Looks out from behind the face on the side where the rival is.</summary>
    public Image tip = null!;

    private Enemy? enemy;
    private Color startColor;
    private int written = -1;
    private float moveRange;

    public bool IsShown => shown.IsSelfActive;

    public void InitArrow(Enemy en)
    {
        enemy = en;
        txt_Boss.SetActive(en.isBoss);
        face.Sprite = World.Assets.Get<Sprite>("portraits/" + en.portrait);
    }

    protected override void OnCreate()
    {
        startColor = img_Bg.Color;
        moveRange = World.Device.ScreenSize.X / 2 - Margin;
        shown.SetActive(false);
    }

    protected override void OnLateUpdate()
    {
        if (enemy == null) return;
        var seen = World.MainCamera!.WorldToScreen(enemy.Transform.Position);
        var screen = World.Device.ScreenSize;
        var isAway = seen.Z <= 0 || seen.X < -Outside || seen.Y < -Outside || seen.X > screen.X + Outside || seen.Y > screen.Y + Outside;
        if (isAway != IsShown) shown.SetActive(isAway);
        if (!isAway) return;
        var way = enemy.Transform.Position - ArenaGameManager.Instance!.player.Transform.Position;
        var d = Vector2.Normalize(new(way.X, way.Z));
        Transform.LocalPosition = new(ArrowPanel.Instance!.MakeRoom(this, d * moveRange * new Vector2(1, d.Y > 0 ? Above : 1)), 0);
        tip.Transform.LocalEuler = new(0, 0, MathF.Atan2(-d.X, d.Y) * 180 / MathF.PI);
        tip.Rectangle.AnchoredPosition = d * TipWay;
        img_Bg.Color = tip.Color = enemy.IsStronger ? startColor : Harmless;
        if (written == enemy.level) return;
        written = enemy.level;
        txt_Level.Content = $"{written}";
    }
}
