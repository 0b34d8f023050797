using Kesh.MiniGameBase;

namespace ShapeRun;

/// <summary>Two doors beside each other: a good habit that makes thin, and a bad one that makes round.</summary>
public sealed class DoorController : Component
{
    public enum DoorType
    {
        Random,
        Floor,
        Bike,
        Yoga,
        Runing,
        Water,
    }

    private const float Beside = 1.81f;

    /// <summary>What is on them, and where the client has its own words for it.</summary>
    private static readonly Dictionary<string, int> Keys = new()
    {
        ["楼梯"] = 310164, ["自行车"] = 310165, ["瑜伽"] = 310166, ["跑步"] = 310167, ["矿泉水"] = 310168,
        ["游戏机"] = 310169, ["冰淇淋"] = 310170, ["沙发"] = 310171, ["烧烤"] = 310172, ["奶茶"] = 310173,
    };

    public bool isRandom = true;
    public DoorType m_DoorType;
    public bool isRight;
    public bool isLeft;
    public SpriteRenderer spriteRendererGreen = null!;
    public TextRenderer textGreen = null!;
    public SpriteRenderer spriteRendererRed = null!;
    public TextRenderer textRed = null!;
    public Sprite[] imagesGreen = [];
    public Sprite[] imagesRed = [];
    public string[] imageNameGreen = [];
    public string[] imageNameRed = [];
    public LangToText? Green;
    public LangToText? Red;

    /// <summary>Before the labels look up their words.</summary>
    protected override void OnCreate()
    {
        isRandom |= m_DoorType == DoorType.Random;
        var look = isRandom ? World.Dice.Range(0, Enum.GetValues<DoorType>().Length - 1) : (int)m_DoorType - 1;
        Show(spriteRendererGreen, textGreen, Green, imagesGreen[look], imageNameGreen[look]);
        Show(spriteRendererRed, textRed, Red, imagesRed[look], imageNameRed[look]);
        var isGreenRight = isRight != isLeft ? isRight : World.Dice.Value >= 0.5f;
        spriteRendererGreen.Transform.Parent!.LocalPosition = new(isGreenRight ? Beside : -Beside, 0, 0);
        spriteRendererRed.Transform.Parent!.LocalPosition = new(isGreenRight ? -Beside : Beside, 0, 0);
    }

    /// <summary>In the words of the client, if it has some of its own for that.</summary>
    public static void Write(TextRenderer label, LangToText? words, string name)
    {
        label.Text = name;
        if (words != null && Keys.TryGetValue(name, out var key)) words.ID = key;
    }

    private void Show(SpriteRenderer sign, TextRenderer label, LangToText? words, Sprite picture, string name)
    {
        sign.Sprite = picture;
        Write(label, isRandom ? words : null, name);
    }
}

/// <summary>The finish: five times a pane or a box, and a hamburger on one side, a cucumber on the other.</summary>
public sealed class TerminalPointBehaviour : Component
{
    private const int Slots = 5;
    private const float Beside = 1.74f;

    public SceneObject[] glassDoors = [];
    public SceneObject[] boxs = [];
    public SceneObject[] endHambuage = [];
    public SceneObject[] endCucumber = [];

    /// <summary>The numbers from 0 to 4, the first n of them by chance, the others in order.</summary>
    public int[] GetRandArr(int n)
    {
        var left = Enumerable.Range(0, Slots).ToList();
        var drawn = new List<int>();
        for (var i = 0; i < n; i++)
        {
            var pick = World.Dice.Range(0, left.Count);
            drawn.Add(left[pick]);
            left.RemoveAt(pick);
        }

        return [.. drawn, .. left];
    }

    protected override void OnStart()
    {
        var dice = World.Dice;
        var ofGlass = dice.Range(2, 4);
        var ofFood = dice.Range(2, 4);
        var things = GetRandArr(ofGlass);
        var rows = GetRandArr(ofFood);
        var swapsThings = dice.Range(0, 2) == 1;
        var swapsRows = dice.Range(0, 2) == 1;
        for (var i = 0; i < Slots; i++)
        {
            var isGlass = i < ofGlass != swapsThings;
            glassDoors[things[i]].SetActive(isGlass);
            boxs[things[i]].SetActive(!isGlass);
            var side = i < ofFood != swapsRows ? Beside : -Beside;
            Put(endHambuage[rows[i]], side);
            Put(endCucumber[rows[i]], -side);
        }
    }

    private static void Put(SceneObject food, float x) => food.Transform.LocalPosition = food.Transform.LocalPosition with { X = x };
}

/// <summary>Milk that flows.</summary>
public sealed class WaterBehaviour : Component
{
    private static readonly Vector2 Speed = new(-0.1f, 0);

    public MeshRenderer meshRenderer = null!;

    private Vector2 offset;

    [field: NotStored] public Material material { get; private set; } = null!;

    protected override void OnStart() => material = meshRenderer.OwnMaterial()!;

    protected override void OnUpdate()
    {
        offset += Speed * Clock.Delta;
        material.Values.Set("_MainTex_ST", new Vector4(1, 1, offset.X, offset.Y));
    }
}
