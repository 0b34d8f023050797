using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.Scripts.Common;

namespace KeshPuzzlewick.Scripts;

public enum JokeKind
{
    Hop,
    Shiver,
    Spin,
    Squash,

    /// <summary>To a place below its parent.</summary>
    Go,

    /// <summary>By a way, and back again.</summary>
    Peek,
    Turn,
    Size,
    Show,
    Hide,
    Say,
    Sound,
    Feel,
    Effect,
    Play,
}

[Stored]
public sealed class JokeAct
{
    public JokeKind Kind;
    public Transform? Who;
    public Vector3 To;

    /// <summary>Seconds from the beginning.</summary>
    public float At;

    public float For = 0.4f;

    /// <summary>Words are "English|中文|Español|Português".</summary>
    public string Word = "";
}

/// <summary>What a thing has to say to a touch: small motions, words and sounds, one after another.</summary>
public sealed class Joke : Component, IColliderTouch
{
    private const float BubbleSeconds = 1.7f, LetterSize = 0.3f;
    private const int InFront = 900;

    /// <summary>The question covers all above, as a share of half the screen.</summary>
    private const float UnderQuestion = 0.57f;

    public List<JokeAct> Acts = [];

    /// <summary>When its object is switched on, such as at the end of a question.</summary>
    public bool PlaysWhenShown;

    /// <summary>What goes on by itself begins again after so many seconds, for as long as somebody thinks.</summary>
    public float Every;

    private float end;
    private bool isHeld;

    /// <summary>How long it takes.</summary>
    public float Seconds => Acts.Count == 0 ? 0 : Acts.Max(act => act.At + (act.Kind == JokeKind.Say ? 0.9f : act.For));

    /// <summary>Plays what an object has to say, and tells how long that takes.</summary>
    public static float Of(SceneObject thing) => thing.Get<Joke>() is { } joke ? joke.Play() : 0;

    /// <summary>One that still goes on is not begun again.</summary>
    public float Play()
    {
        if (Clock.Time < end) return end - Clock.Time;
        end = Clock.Time + Seconds;
        Begin();
        return Seconds;
    }

    void IColliderTouch.OnTouchDown() => isHeld = true;

    void IColliderTouch.OnTouchUp() => isHeld = false;

    /// <summary>Whoever draws at what stays where it is gets an answer too.</summary>
    void IColliderTouch.OnTouchExit()
    {
        if (isHeld && Get<ClickBehavior>() != null) Play();
        isHeld = false;
    }

    protected override void OnEnable()
    {
        if (PlaysWhenShown) Begin();
    }

    private void Begin()
    {
        foreach (var act in Acts)
        {
            if (act.At <= 0) Do(act);
            else CallLater(() => Do(act), act.At);
        }

        if (Every > 0) CallLater(Begin, Every);
    }

    private void Do(JokeAct act)
    {
        if (act.Who is not { IsDestroyed: false } who) return;
        // A toy moves inside of what can be touched.
        var shown = who.Find("Toy") is { } toy ? toy : who;
        switch (act.Kind)
        {
            case JokeKind.Hop:
                shown.MoveBy(new(0, act.To.Y, 0), act.For / 2).Ease(Ease.QuadOut).PingPong(2);
                break;
            case JokeKind.Shiver:
                shown.Shake(new(0.09f, 0, 0), act.For, 12, 0, false);
                break;
            case JokeKind.Spin:
                shown.SpinTo(shown.LocalEuler + act.To, act.For).Ease(Ease.SineInOut);
                break;
            case JokeKind.Squash:
                shown.PunchScale(shown.LocalScale * new Vector3(0.25f, -0.25f, 0), act.For, 5);
                break;
            case JokeKind.Go:
                who.LocalMoveTo(act.To, act.For).Ease(Ease.SineInOut);
                break;
            case JokeKind.Peek:
                who.MoveBy(act.To, act.For / 2).Ease(Ease.SineInOut).PingPong(2);
                break;
            case JokeKind.Turn:
                who.LocalTurnTo(act.To, act.For).Ease(Ease.SineInOut);
                break;
            case JokeKind.Size:
                who.ScaleTo(act.To, act.For).Ease(Ease.BackOut);
                break;
            case JokeKind.Show:
                who.Object.SetActive(true);
                break;
            case JokeKind.Hide:
                who.Object.SetActive(false);
                break;
            case JokeKind.Say:
                Say(who, act.Word);
                break;
            case JokeKind.Sound:
                World.Sounds.Play(act.Word);
                break;
            case JokeKind.Feel:
                who.Object.Feel(Enum.Parse<Mood>(act.Word));
                break;
            case JokeKind.Effect:
                World.Effects.Play(act.Word, who.Position with { Z = -4 }, act.To.X);
                break;
            case JokeKind.Play:
                if (who.Object.GetBelow<ClipPlayer>(true) is { } player) player.Play(act.Word, 0.15f);
                break;
        }
    }

    /// <summary>In a bubble over whoever speaks, that stays on the screen.</summary>
    private void Say(Transform who, string words)
    {
        var bubble = World.Create("Says", Transform.Root);
        var letters = World.Create<TextRenderer>("Words", bubble.Transform);
        letters.Text = words.Split('|')[ResourceLoad.CurLang switch { LanguageType.zh_cn => 1, LanguageType.es_es => 2, LanguageType.pt_pt => 3, _ => 0 }];
        letters.Settings = letters.Settings with { Size = LetterSize * 100, Color = Look.Ink };
        letters.Order = InFront + 1;
        var size = letters.LocalBounds.Size.AsVector2() + new Vector2(0.6f, 0.3f);
        size.Y = Math.Max(size.Y, 0.62f);
        var ground = bubble.Add<SpriteRenderer>();
        ground.Sprite = World.Assets.Get<Sprite>("skin/pill/cream");
        ground.Style = SpriteStyle.Sliced;
        ground.Size = size;
        ground.Order = InFront;

        var eye = World.MainCamera!;
        var height = who.Object.Get<SpriteRenderer>() is { } frame ? frame.Bounds.Size.Y / 2 : 0.5f;
        var room = eye.HalfHeight * eye.Aspect - size.X / 2 - 0.1f;
        bubble.Transform.Position = new(Math.Clamp(who.Position.X, -room, Math.Max(-room, room)),
            Math.Min(who.Position.Y + height + 0.45f, eye.HalfHeight * UnderQuestion), -4.5f);
        bubble.Transform.LocalScale = Vector3.Zero;
        bubble.Transform.ScaleTo(1, 0.2f).Ease(Ease.BackOut);
        bubble.Destroy(BubbleSeconds);
    }
}

/// <summary>How questions answer: what was wrong first says something about it, then comes the cross.</summary>
internal static class Judge
{
    public static GameMgr Game => GameMgr.Instance!;

    /// <param name="then">When it may go on.</param>
    public static void Wrong(Component level, SceneObject thing, Action? then, int pulses = 1)
    {
        var place = thing.Transform.Position;
        level.CallLater(() => Game.PlayErrorX(false, place, pulses, true, then), Joke.Of(thing));
    }

    /// <summary>A tick that stays, and then the end.</summary>
    public static SceneObject? Right(Vector3 place) => Game.PlayErrorX(true, place, 0, false, Game.PlayEndParticle);

    /// <summary>At once: at the end of the frame it may have ended the next question.</summary>
    public static void Remove(SceneObject? mark)
    {
        if (mark != null) mark.DestroyNow();
    }
}

/// <summary>Things that only answer, in questions that do not ask for them.</summary>
public sealed class Murmurs : Component
{
    public List<ClickBehavior> Things = [];

    protected override void OnStart()
    {
        foreach (var thing in Things) thing.CallBack = touched => Joke.Of(touched);
    }
}

/// <summary>Turns evenly, from some moment on.</summary>
public sealed class Turning : Component
{
    /// <summary>Degrees a second.</summary>
    public Vector3 Speed;

    public float After;

    protected override void OnUpdate()
    {
        After -= Clock.Delta;
        if (After <= 0) Transform.LocalEuler += Speed * Clock.Delta;
    }
}
