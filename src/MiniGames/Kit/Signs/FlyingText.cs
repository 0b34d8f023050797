namespace Kit;

/// <summary>Words or numbers that pop up at a place of a game, rise and fade: points, praise, losses.</summary>
public sealed class FlyingText : WorldSystem
{
    private const float PopTime = 0.12f, StayTime = 0.35f, FadeTime = 0.3f;

    /// <summary>In the world's units, for letters of the size 1.</summary>
    private const float Rise = 0.9f;

    /// <summary>Of the picture's width, on both sides.</summary>
    private const float Margin = 0.02f;

    private readonly Stack<TextRenderer> idle = [];

    /// <param name="size">How high the letters are in the world.</param>
    /// <param name="seconds">How long it stays before it rises.</param>
    /// <param name="with">It stays beside this one, such as a camera that runs on.</param>
    public static void Show(World world, string text, Vector3 place, float size = 0.5f, Color? color = null, float seconds = StayTime,
        Transform? with = null) =>
        world.System<FlyingText>().Show(text, place, size, color ?? Color.White, seconds, with);

    private void Show(string text, Vector3 place, float size, Color color, float seconds, Transform? with)
    {
        if (!idle.TryPop(out var letters) || letters == null)
        {
            letters = World.Create<TextRenderer>("Flying text");
            letters.Order = 200;
            letters.Settings = letters.Settings with { OutlineWidth = 8, OutlineColor = Look.Ink };
        }

        letters.Text = text;
        letters.Color = color;
        letters.Settings = letters.Settings with { OutlineColor = Look.Ink };
        letters.Object.SetActive(true);
        if (World.MainCamera is { IsDestroyed: false } camera) place = Inside(camera, place, size * letters.LocalBounds.Size.X / 2);
        var at = letters.Transform;
        at.Position = place;
        at.LocalScale = new(size * 0.4f);
        if (World.MainCamera is { IsFlat: false } eye) at.Rotation = eye.Transform.Rotation;
        var flight = letters.Sequence()
            .Append(at.ScaleTo(size * 1.25f, PopTime).Ease(Ease.QuadOut))
            .Append(at.ScaleTo(size, PopTime / 2))
            .Wait(seconds)
            .Append(at.MoveYTo(Rise * size, FadeTime).Relative().Ease(Ease.QuadIn))
            .Join(at.ScaleTo(0, FadeTime).Ease(Ease.QuadIn))
            .OnDone(() =>
            {
                letters.Object.SetActive(false);
                idle.Push(letters);
            });
        if (with == null) return;
        // With a camera it stays where it is in the picture.
        var isHeld = with.Get<Camera>() != null;
        var last = with.Position;
        var turn = with.Rotation;
        flight.OnUpdate(() =>
        {
            if (with == null) return;
            var away = at.Position - last;
            if (isHeld)
            {
                away = Vector3.Transform(away, with.Rotation * Quaternion.Inverse(turn));
                at.Rotation = with.Rotation;
            }

            at.Position = with.Position + away;
            last = with.Position;
            turn = with.Rotation;
        });
    }

    /// <summary>What happens at the edge of the picture is read beside it. Who is out of sight stays there.</summary>
    private static Vector3 Inside(Camera eye, Vector3 place, float halfWidth)
    {
        var seen = eye.WorldToView(place);
        if (seen.X is <= 0 or >= 1 || (seen.Z <= 0 && !eye.IsFlat)) return place;
        var half = Math.Abs(eye.WorldToView(place + halfWidth * eye.Transform.Right).X - seen.X) + Margin;
        return half >= 0.5f ? place : eye.ViewToWorld(seen with { X = Math.Clamp(seen.X, half, 1 - half) });
    }
}
