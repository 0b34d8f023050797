namespace RazoRadidEnter;

/// <summary>What lies below an arena without ropes. Whoever falls into it is soon seen again, and takes no part any more.</summary>
public sealed class Overboard : Component
{
    private const float Aside = 2.1f, ReturnTime = 0.9f, BobTime = 1.1f, BobHeight = 0.12f;

    /// <summary>Its surface, and how deep they are in it.</summary>
    public float Height, Depth;

    /// <summary>What one sees and hears of a fall.</summary>
    public string Effect = "splash", Sound = "splash";

    /// <summary>What holds the beaten: their feet are at its own place.</summary>
    public SceneObject? Help;

    /// <summary>So fast it takes them away, in units a second; 0 leaves them there.</summary>
    public float Rise;

    /// <summary>How wide the arena is, from its middle.</summary>
    public float Half = 4.5f;

    public void Take(Vector3 place)
    {
        World.Effects.Play(Effect, place with { Y = Height + 0.3f }, 2.2f);
        World.Sounds.Play(Sound);
    }

    /// <summary>He won't come back.</summary>
    /// <param name="toy">Who it is.</param>
    public void Keep(string toy, Vector3 place)
    {
        if (Help == null || World.Assets.Find<SceneObject>($"close/{toy.Replace("(Clone)", "")}") is not { } model) return;
        CallLater(() =>
        {
            var held = World.Instantiate(Help, Transform);
            held.SetActive(true);
            held.Transform.Position = Beside(place);
            var who = World.Instantiate(model, held.Transform);
            who.Feel(Mood.Sad);
            who.Transform.LocalEuler = new(0, 180, 0);
            who.Add<ClipPlayer>().Play(World.Assets.Get<Clip>(Rise > 0 ? "motions/wave" : "motions/dizzy"));
            held.Transform.LocalScale = default;
            held.Transform.ScaleTo(1, 0.4f).Ease(Ease.BackOut);
            if (Rise > 0) held.Transform.MoveYTo(20, (20 - Height) / Rise).OnDone(() => held.Destroy());
            else held.Transform.MoveYTo(Height - Depth + BobHeight, BobTime).Ease(Ease.SineInOut).PingPong();
            World.Sounds.Play("pop 2");
        }, ReturnTime);
    }

    /// <summary>The nearest place that the arena doesn't hide.</summary>
    private Vector3 Beside(Vector3 place)
    {
        var edge = Half + Aside;
        if (MathF.Abs(place.X) > MathF.Abs(place.Z)) place.X = MathF.CopySign(edge, place.X);
        else place.Z = MathF.CopySign(edge, place.Z);
        return Vector3.Clamp(place, new(-edge), new(edge)) with { Y = Height - Depth };
    }
}
