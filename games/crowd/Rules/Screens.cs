/*
 * Shows the state of a run over the picture and turns the buttons of its screens into calls on the
 * level, the game or the UI manager. The start screen sets the level running and puts the main
 * screen and the head bar in its own place. The head bar reads the crowd anew in each late update
 * and eases its size, opacity and place towards what it finds. Health bars and hit texts are
 * copies of a template, hung below their screen. RunLevel.Instance must exist before these screens
 * start or update.
 */
using Brisk;
using BriskCrowdAges.Script.Data;
using BriskCrowdAges.Script.GameCore.Collision.Crowd;
using BriskCrowdAges.Script.GameCore.Collision.Runner;
using BriskCrowdAges.Script.GameCore.Level;
using BriskCrowdAges.Script.Manager.UIManager;
using BriskCrowdAges.Script.Other;

namespace BriskCrowdAges.Script.UI;

public sealed class UIStart : StartScreen
{
    /// <summary>
    /// GameStart must have made the crowd by now, because LevelStart uses MainPlayer without asking
    /// whether it is there.
    /// </summary>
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

/// <summary>How many they are, large over the front row, and below it how old. It makes room for every gate, and comes back with the new number.</summary>
public sealed class UIHeadBar : HeadBar
{
    /// <summary>Units between the crowd and a gate: when it goes, and how soon after the gate it is back.</summary>
    private const float GateNear = 8.5f, GatePassed = 0.2f;

    private const float OverHeads = 2.1f, Pop = 1.5f;

    public Text PeopleText = null!;
    public CanvasGroup Group = null!;

    /// <summary>
    /// No crowd has this number, so the first update writes the text; the test for people &gt;= 0
    /// keeps that first writing from counting as growth.
    /// </summary>
    private int people = -1;
    private float years, size, seen;
    private bool isPlaced;
    private Transform[]? signs;

    protected override (Transform, float)? Crowd => RunLevel.Instance!.MainPlayer is var crowd && crowd != null ? (crowd.Transform, crowd.Years) : null;

    /// <summary>
    /// The base is not called, so texts, size, fading and place are all settled here.
    /// </summary>
    protected override void OnLateUpdate()
    {
        var level = RunLevel.Instance!;
        if (level.MainPlayer == null) return;
        var crowd = level.MainPlayer;
        if (crowd.BeLedActors.Count != people)
        {
            // Compared before the next line stores the new number; afterwards both would be equal
            // and nothing would pop.
            if (crowd.BeLedActors.Count > people && people >= 0) size = Pop;
            PeopleText.Content = $"{people = crowd.BeLedActors.Count}";
        }

        if (crowd.Years != years || YearsText.Content == "")
        {
            if (crowd.Years > years) size = Pop;
            // The cast cuts off the fraction, so 2.9 reads 2. Growing from 2.1 to 2.9 still pops,
            // though the text stays the same.
            YearsText.Content = $"{(int)(years = crowd.Years)}";
        }

        // Reach grows with the root of the number: 100 people give 4.7, and from 163 on the limit
        // of 6 holds.
        var front = MathF.Min(crowd.Reach, 6);
        var fast = Clock.Share(9);
        size += (1 - size) * fast;
        // Fades at twice the pace of the size; the limit of 1 keeps a long frame from
        // overshooting.
        seen += ((IsBeforeGate(crowd.HuaGui.Transform, front) ? 0 : 1) - seen) * MathF.Min(1, fast * 2);
        Group.Opacity = seen;
        // Hidden, it shrinks to 0.6 of its size. Half seen just after a pop, it is 1.5 * 0.8 =
        // 1.2.
        Root.LocalScale = new(size * (0.6f + 0.4f * seen));
        var goal = level.mainCamera.WorldToScreen(crowd.Transform.Position + crowd.Transform.Forward * front + Vector3.UnitY * OverHeads).AsVector2();
        // The first time it jumps to its goal, or it would slide in from wherever the template
        // stood.
        Root.AnchoredPosition = isPlaced ? Root.AnchoredPosition + (goal - Root.AnchoredPosition) * Clock.Share(24) : goal;
        isPlaced = true;
    }

    private bool IsBeforeGate(Transform track, float front)
    {
        // Searched once and kept, so whatever is added to the track later does not hide the bar.
        signs ??= [.. World.FindAll<CollisionDoor>().Select(gate => gate.Transform), .. World.FindAll<ToSplit>().Select(gate => gate.Transform),
            .. World.FindAll<EnemyHome>().Select(tower => tower.Transform)];
        // Z counts from the middle of the crowd, so its front is added: 25 people reach 2.35, and
        // the bar goes at 10.85 before a gate.
        foreach (var sign in signs)
            if (sign != null && track.ToLocal(sign.Position) is var at && at.Z > -GatePassed && at.Z < GateNear + front && MathF.Abs(at.X) < 7) return true;
        return false;
    }
}

/// <summary>The health of those who take more than one hit.</summary>
public sealed class UIBlood : Engine.Component
{
    public SceneObject BloodImage = null!;

    /// <summary>
    /// Nothing here remembers the copy; the caller keeps it and hands it to Place.
    /// </summary>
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
        // A text that is switched off is free. A new one is made only while all others are
        // showing, so the list grows to the most ever seen at once.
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
                ((Rectangle)text.Text.Transform).PutOver(text.Actor.Position, RunLevel.Instance!.mainCamera, Height);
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
