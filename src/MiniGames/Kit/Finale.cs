namespace Kit;

/// <summary>
/// The last moments of a game, before its result is shown: nothing can be touched any more, time slows down for a moment, the camera
/// leans towards the hero, and one sees and hears how he feels. The music makes room for what comes. What falls, falls on.
/// </summary>
[Order(10000)]
public sealed class Finale : Component
{
    private const float Slowest = 0.35f, SlowSeconds = 0.5f;
    private const float LeanSeconds = 0.9f;
    private const float MusicLeft = 0.3f, MusicSeconds = 0.5f;

    /// <summary>How much of the picture is left in the end; the camera never sees more than before.</summary>
    private const float Close = 0.76f;

    private Transform? hero;
    private bool isSlow;
    private float time;
    private (Vector3 Position, Quaternion Rotation, float View) rest, shown;

    /// <param name="hero">Whom one should see; without one the camera stays where it is.</param>
    public static void Play(World game, Transform? hero, bool isWon, bool isGlad)
    {
        game.Input.IsDeaf = true;
        GameSigns.HideAll(game);
        foreach (var source in game.FindAll<SoundSource>())
            if (source.Sound is { IsMusic: true }) source.Fade(source.Volume * MusicLeft, MusicSeconds);
        if (hero != null)
        {
            hero.Object.Feel(isGlad ? Mood.Grin : Mood.Sad);
            game.Sounds.Play(isWon ? "cheer small" : "sad", 0.7f);
        }

        var finale = game.Create<Finale>("Finale");
        // Some games slow down by themselves.
        (finale.hero, finale.isSlow) = (IsSeen(game, hero) ? hero : null, game.Clock.Scale == 1);
    }

    /// <summary>Nobody looks for those who have left the picture.</summary>
    private static bool IsSeen(World game, Transform? hero) =>
        hero != null && game.MainCamera is { IsDestroyed: false } eye && eye.WorldToView(hero.Position) is { X: > 0 and < 1, Y: > 0 and < 1 };

    protected override void OnLateUpdate()
    {
        time += Clock.UnscaledDelta;
        if (isSlow)
        {
            World.Clock.Scale = time < SlowSeconds ? Slowest : Math.Min(1, Slowest + (time - SlowSeconds) * 3);
            isSlow = World.Clock.Scale < 1;
        }

        if (hero != null && World.MainCamera is { IsDestroyed: false } eye) Lean(eye, (1 - MathF.Cos(MathF.PI * Math.Min(1, time / LeanSeconds))) / 2);
    }

    /// <summary>Over whatever else moves the camera.</summary>
    private void Lean(Camera eye, float share)
    {
        var pose = (eye.Transform.Position, eye.Transform.Rotation, eye.IsFlat ? eye.HalfHeight : eye.FieldOfView);
        if (pose.Position != shown.Position) rest.Position = pose.Position;
        if (pose.Rotation != shown.Rotation) rest.Rotation = pose.Rotation;
        if (pose.Item3 != shown.View) rest.View = pose.Item3;

        eye.Transform.Position = rest.Position;
        eye.Transform.Rotation = rest.Rotation;
        var zoom = 1 + (Close - 1) * share;
        var seen = eye.Transform.ToLocal(hero!.Position);
        if (eye.IsFlat)
        {
            var room = new Vector2(rest.View * eye.Aspect, rest.View) * (1 - zoom);
            eye.HalfHeight = rest.View * zoom;
            eye.Transform.Position = eye.Transform.ToWorld(new(Vector2.Clamp(seen.AsVector2() * share, -room, room), 0));
        }
        else
        {
            var room = rest.View * (1 - zoom) / 2;
            eye.FieldOfView = rest.View * zoom;
            var across = Angle(seen.X, seen.Z);
            var up = Angle(seen.Y, seen.Z);
            var aside = room * Math.Min(1, eye.Aspect);
            eye.Transform.Rotation = rest.Rotation * Rotation.FromEuler(-Math.Clamp(up * share, -room, room), Math.Clamp(across * share, -aside, aside), 0);
        }

        shown = (eye.Transform.Position, eye.Transform.Rotation, rest.View * zoom);

        static float Angle(float aside, float ahead) => MathF.Atan2(aside, MathF.Abs(ahead)) * 180 / MathF.PI;
    }
}
