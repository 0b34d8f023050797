using System.Collections;

namespace DorivUdud;

// Decides how a level ends, and shows it on the line.
public sealed partial class DorivUdudManager
{
    private const float RestingSpeed = 0.5f;

    /// <summary>Seconds in which nothing moves before it counts, and after which only the last jelly is still waited for.</summary>
    private const float TimeToRest = 0.6f, Patience = 3;

    private const float LookEvery = 0.1f;
    private const float LineLength = 100;
    private const float ShelfWay = 8;
    private const float ColorTime = 0.5f;

    // What callers name a win and a loss by, and how these look.
    private static readonly Color Won = new(0, 1, 0), Lost = new(1, 0, 0);
    private static readonly Color Good = Color.Rgb(0x2CC295), Bad = Color.Rgb(0xE8473F);

    /// <summary>Below the tray; nobody needs it once that is empty.</summary>
    public Transform? shelf;

    private Tween? lineTween;

    private bool IsLineTouched => World.Physics2D.Ray(line[0].Position, Vector3.UnitX, LineLength, 1 << JellyLayer) is not null;

    /// <summary>Looks at the line when all has come to rest.</summary>
    public void GameOver()
    {
        if (shelf != null) shelf.MoveBy(new(0, -ShelfWay, 0), 0.45f).Ease(Ease.QuadIn);
        StartRoutine(ChangeWinOrFail());
    }

    /// <summary>Shows on the line how it ended, red or green, then does what follows if the game still goes on.</summary>
    public void NewLineColor(Color colour, Action action)
    {
        if (colour == Won) ShowSuccess(0.6f, action);
        else if (colour == Lost) ShowFailure(0, action);
    }

    /// <summary>The same in a calmer way: the line first takes its colour.</summary>
    public void LineColor(Color colour, Action action)
    {
        if (colour == Won) ShowSuccess(ColorTime, action);
        else if (colour == Lost) ShowFailure(ColorTime, action);
    }

    private IEnumerator ChangeWinOrFail()
    {
        var time = 0f;
        // What still sinks slowly gets the time to.
        for (var rest = 0f; rest < TimeToRest || time < Patience && IsLineTouched; time += LookEvery)
        {
            yield return Wait.Seconds(LookEvery);
            rest = (time > Patience ? IsSlow(tempJellyList[^1]) : tempJellyList.TrueForAll(IsAtRest)) ? rest + LookEvery : 0;
        }

        if (!IsOn) yield break;
        if (IsLineTouched) NewLineColor(Lost, Game.Fail);
        else NewLineColor(Won, Game.Success);
    }

    /// <summary>One that waits in the air does not.</summary>
    private static bool IsAtRest(SceneObject jelly) => jelly.Get<Body2D>()!.Frozen == Axes.None && IsSlow(jelly);

    private static bool IsSlow(SceneObject jelly) => jelly.Get<Body2D>()!.Velocity.Length() < RestingSpeed;

    private void ShowSuccess(float fireworksAt, Action action)
    {
        GameEntry.Of(World)?.IsWon = true;
        var show = this.Sequence();
        foreach (var part in line.Object.GetAllBelow<SpriteRenderer>()) show.Insert(0, part.ColorTo(Good, ColorTime));
        show.CallAt(fireworksAt, () =>
        {
            if (vfxFairWork != null) vfxFairWork.SetActive(true);
            PlaySFX(JellySound.Fireworks);
            Garnish();
        });
        lineTween = show.Wait(1).OnDone(() =>
        {
            if (IsOn) action();
        });
    }

    /// <summary>The cherries on top; all jellies giggle.</summary>
    private void Garnish()
    {
        foreach (var (i, jelly) in tempJellyList.Index())
            if (jelly.Get<Kit.Wobble>() is var soft && soft != null) soft.Picture!.PunchScale(new(0.07f, -0.12f, 0), 1.4f, 9, 0.5f).Delay(0.1f * i);
        World.Sounds.Play("giggle");
        if (cherries == null) return;
        var middle = (leftWall.Position.X + rightWall.Position.X) / 2;
        var height = World.Physics2D.Ray(new Vector3(middle, leftWall.Position.Y, 0), -Vector3.UnitY, LineLength, 1 << JellyLayer) is { } hit ? hit.Point.Y
            : line.Position.Y;
        cherries.SetActive(true);
        cherries.Transform.Position = new(middle, leftWall.Position.Y + 3, -1);
        cherries.Transform.MoveYTo(height - 0.05f, 0.55f).Ease(Ease.BounceOut);
        CallLater(() => World.Sounds.Play("pop 2"), 0.2f);
    }

    private void ShowFailure(float flashAt, Action action)
    {
        var show = this.Sequence();
        foreach (var part in line.Object.GetAllBelow<SpriteRenderer>())
        {
            part.ColorTo(Bad, ColorTime);
            show.Insert(flashAt, part.OpacityTo(0, 0.2f).PingPong(4));
        }

        show.CallAt(flashAt, () => PlaySFX(JellySound.Alarm));
        lineTween = show.OnDone(() =>
        {
            PlaySFX(JellySound.TooHigh);
            lineTween = this.Sequence().Wait(1).RealTime().OnDone(() =>
            {
                if (IsOn) action();
            });
        });
    }
}
