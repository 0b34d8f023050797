using Brisk;
using BriskCrowdAges.Script.Data;
using BriskCrowdAges.Script.GameCore.Level;
using BriskCrowdAges.Script.Manager.UIManager;
using BriskCrowdAges.Script.Other;

namespace BriskCrowdAges.Script.UI;

/// <summary>Waits for the first touch, which also steers already.</summary>
public sealed class UIStart : Engine.Component
{
    public void StartGame()
    {
        RunLevel.Instance!.LevelStart();
        UIManager.Instance.CloseUI(UIType.UIStart);
        UIManager.Instance.OpenUI(UIType.UIMain);
        UIManager.Instance.OpenUI(UIType.UIHeadBar);
        GameSigns.HideHint(World);
    }

    protected override void OnUpdate()
    {
        if (World.Input.WentDown && !GameFunctions.IsPointerOverUiElement()) StartGame();
    }
}

public sealed class UIMain : Engine.Component
{
    public void ResetGame() => BriskCrowdAgesEnter.Instance.Reset();

    /// <summary>Gives up.</summary>
    public void BackGame() => BriskCrowdAgesEnter.Instance.Fail();
}

/// <summary>The age of the crowd, over its heads.</summary>
public sealed class UIHeadBar : Engine.Component
{
    private static readonly Vector2 Height = new(0, 250);

    public Text YearsText = null!;

    /// <summary>What moves.</summary>
    public Rectangle Root = null!;

    protected override void OnLateUpdate()
    {
        var crowd = RunLevel.Instance!.MainPlayer;
        if (crowd == null) return;
        YearsText.Content = $"{(int)crowd.Years}";
        var goal = RunLevel.Instance.mainCamera.WorldToScreen(crowd.Transform.Position).AsVector2() + Height;
        Root.AnchoredPosition += (goal - Root.AnchoredPosition) * (1 - MathF.Pow(0.5f, Clock.Delta * 60));
    }
}

/// <summary>The health of those who take more than one hit.</summary>
public sealed class UIBlood : Engine.Component
{
    public SceneObject BloodImage = null!;

    public SceneObject AddBlood()
    {
        var made = World.Instantiate(BloodImage, Transform);
        made.SetActive(true);
        return made;
    }

    /// <param name="left">0 to 1.</param>
    internal static void Place(SceneObject bar, Vector2 place, float left)
    {
        ((Rectangle)bar.Transform).AnchoredPosition = place;
        bar.Get<Bar>()!.Value = left;
    }
}

/// <summary>A text that follows somebody for a moment.</summary>
public sealed class InscriptionStruct
{
    public SceneObject Text = null!;
    public Transform? Actor;
}

public sealed class UIInscription : Engine.Component
{
    private const float Seen = 1;
    private static readonly Vector2 Height = new(0, 100);

    /// <summary>To be copied.</summary>
    public SceneObject Text = null!;

    public List<InscriptionStruct> Texts { get; } = [];

    public void SpawnDamageText(Transform actor)
    {
        var text = Texts.Find(known => !known.Text.IsSelfActive);
        if (text is null)
        {
            Texts.Add(text = new() { Text = World.Instantiate(Text, Transform) });
            text.Text.Get<Text>()!.Content = "10";
        }

        text.Actor = actor;
        text.Text.SetActive(true);
        StartRoutine(GameFunctions.WaitSecondToDo(() => text.Text.SetActive(false), Seen));
    }

    protected override void OnLateUpdate()
    {
        foreach (var text in Texts)
            if (text.Text.IsSelfActive && text.Actor != null)
                ((Rectangle)text.Text.Transform).AnchoredPosition = RunLevel.Instance!.mainCamera.WorldToScreen(text.Actor.Position).AsVector2() + Height;
    }
}

public sealed class UIFailed : Engine.Component
{
    public void ResetGame() => UIManager.Instance.CloseUI(UIType.UIFailed);
}

public sealed class UIChooseLevel : Engine.Component
{
    public Transform? root;
    public SceneObject? btn;
}
