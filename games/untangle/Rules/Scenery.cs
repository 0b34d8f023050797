namespace ZedovaVuvavuMiniGame;

/// <summary>How many steps are left, and what they are worth.</summary>
public sealed class StepBar : Component, ILevelScenery
{
    private int steps = 1;

    /// <summary>The fewest that each level needs.</summary>
    public int[] Fewest = [];

    public void Show(Level level, int number)
    {
        steps = Math.Max(level._numberOfSteps, 1);
        var spare = number > 0 && number <= Fewest.Length ? steps - Fewest[number - 1] : 1;
        var bar = Get<GoalBar>()!;
        bar.ThreeStars = (spare - 0.1f) / steps;
        bar.TwoStars = spare > 1 ? (spare - 1.1f) / steps : 0;
        BrenloGameUtilities.OnChangeCurrentNumberOfSteps -= Count;
        BrenloGameUtilities.OnChangeCurrentNumberOfSteps += Count;
    }

    protected override void OnDestroy() => BrenloGameUtilities.OnChangeCurrentNumberOfSteps -= Count;

    private void Count(int left)
    {
        var bar = Get<GoalBar>()!;
        bar.Value = Math.Clamp((float)left / steps, 0, 1);
        if (left <= 1) bar.Warn();
    }
}

/// <summary>Each freed rope lets down a strip of the sail, in its colour.</summary>
public sealed class Sail : Component, ILevelScenery
{
    private const float Width = 6.54f;

    private readonly List<int> order = [];

    /// <summary>By the colours of the ropes, each one unit wide.</summary>
    public List<SceneObject> strips = [];

    public void Show(Level level, int number)
    {
        foreach (var strip in Transform) strip.Object.Destroy();
        order.Clear();
        order.AddRange(level._levelRope.Take(level._numberOfRope).Select(rope => rope.ID).Order());
    }

    public void LetDown(Rope rope)
    {
        var slot = order.IndexOf(rope.ID);
        var width = Width / Math.Max(order.Count, 1);
        if (slot < 0 || rope.colorID >= strips.Count) return;
        var strip = World.Instantiate(strips[rope.colorID], Transform);
        strip.SetActive(true);
        strip.Transform.LocalPosition = new((slot - (order.Count - 1) / 2f) * width, 0, slot % 2 * 0.12f);
        strip.Transform.LocalScale = new(width, 0.02f, 1);
        strip.Transform.ScaleTo(new Vector3(width, 1, 1), 0.5f).Ease(Ease.BackOut);
        World.Sounds.Play("whoosh 2");
        World.Effects.Play("stars", strip.Transform.Position - new Vector3(0, 2, 1));
    }
}

/// <summary>Places for some levels each, and a camera that sees all plugs.</summary>
public sealed class Deck : Component, ILevelScenery
{
    /// <summary>Each is for as many levels.</summary>
    public int levelsEach = 4;

    public List<SceneObject> places = [];
    public Transform eye = null!;

    /// <summary>Where the camera stands for up to four plug places, and for five.</summary>
    public float near = -21, far = -24;

    public void Show(Level level, int number)
    {
        var place = (number - 1) / levelsEach % places.Count;
        for (var i = 0; i < places.Count; i++) places[i].SetActive(i == place);
        eye.Position = eye.Position with { Z = level._numberOfPlugPlace < GameConfig.MostPlugPlaces ? near : far };
    }
}

/// <summary>Sits on the yard and feels with the player. When nothing happens for a while he looks at the plugs.</summary>
public sealed class Sailor : Component, ILevelScenery
{
    private const float Patience = 12;

    private float waited;
    private float glad;

    public Clip sit = null!, cheer = null!;

    public void Show(Level level, int number) => Rest();

    /// <summary>A rope is free.</summary>
    public void Cheer()
    {
        glad = 1.4f;
        Object.Feel(Mood.Grin);
        Get<ClipPlayer>()!.Play(cheer);
        World.Sounds.Play("cheer small", 0.5f);
    }

    protected override void OnUpdate()
    {
        waited = World.Input.Touches.Length > 0 ? 0 : waited + Clock.Delta;
        if (glad > 0 && (glad -= Clock.Delta) <= 0) Rest();
        if (waited < Patience || ZedovaVuvavuGame.instance is not { isPlayable: true }) return;
        waited = 0;
        World.Sounds.Play("question", 0.5f);
        foreach (var rope in ZedovaVuvavuGame.ropeManager.ropes.Values)
            if (!rope.isFree && !rope.IsLocking()) rope.ropePlugger.Hop();
    }

    private void Rest()
    {
        glad = 0;
        var isAfraid = ZedovaVuvavuGame.ropeManager.ropes.Values.Any(rope => rope.ExplosionCountdownCurrent == 1)
            || BrenloGameUtilities.NumberOfStepsCurrent <= 1;
        Object.Feel(isAfraid ? Mood.Scared : Mood.Smile);
        Get<ClipPlayer>()!.Play(sit);
    }
}

/// <summary>What a level is called, and what is said under one that has something new.</summary>
[Order(-1)]
public sealed class Hints : Component, ILevelScenery
{
    private int shown;

    public string[] names = [], texts = [];

    /// <summary>Shows the first move of the first level.</summary>
    public SceneObject hand = null!;

    /// <summary>After a level of one's own comes another one, without a new opening.</summary>
    public void Show(Level level, int number)
    {
        if (shown is 0 || shown == number) return;
        shown = number;
        Get<GameSigns>()!.GoOn(ZedovaVuvavuGame.levelsManager.IsOwn ? $"{number} · Your own" : LevelSigns.Title(number, names));
    }

    protected override void OnStart()
    {
        var level = shown = ZedovaVuvavuEnter.Instance.levelId;
        var signs = Get<GameSigns>()!;
        hand.SetActive(level == 1);
        if (level == 1) signs.Hand = hand;
        if (level > texts.Length) return;
        signs.Level = LevelSigns.Title(level, names);
        signs.Hint = texts[level - 1];
    }
}
