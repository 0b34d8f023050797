using Brisk;
using BriskCrowdAges.Script.Data;
using BriskCrowdAges.Script.GameCore.Level;
using BriskCrowdAges.Script.Manager.UIManager;
using BriskCrowdAges.Script.Other;

namespace BriskCrowdAges.Script.UI;

public sealed class UIStart : StartScreen
{
    public override void StartGame()
    {
        RunLevel.Instance!.LevelStart();
        UIManager.Instance.CloseUI(UIType.UIStart);
        UIManager.Instance.OpenUI(UIType.UIMain);
        UIManager.Instance.OpenUI(UIType.UIHeadBar);
    }
}

public sealed class UIMain : Engine.Component
{
    public void ResetGame() => BriskCrowdAgesEnter.Instance.Reset();

    /// <summary>Gives up.</summary>
    public void BackGame() => BriskCrowdAgesEnter.Instance.Fail();
}

public sealed class UIHeadBar : HeadBar
{
    protected override (Transform, float)? Crowd => RunLevel.Instance!.MainPlayer is var crowd && crowd != null ? (crowd.Transform, crowd.Years) : null;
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
