using System.Collections;
using Quib;

namespace DiviveZeri.DoreVuDidJARO;

/// <summary>How the character leaves the round.</summary>
public enum DeathType
{
    /// <summary>Something fell on him.</summary>
    Cry,

    /// <summary>He falls off the stage.</summary>
    Fall,

    /// <summary>Black with soot.</summary>
    Bomb,
}

/// <summary>The one who must be protected.</summary>
public sealed class Player : QuibMono
{
    private const float Hop = 6;
    private const float Flicker = 0.3f;

    /// <summary>He stands so long until the ground opens, falls so deep, and so much he may have been pushed up or down before.</summary>
    private const float Woe = 0.55f, Depth = 4.5f, DropSeconds = 0.5f, Level = 0.3f;

    /// <summary>Behind the blocks of the stage.</summary>
    private const int Below = -45;

    private static readonly Color[] Soot = [Color.White, new(0.3f, 0.27f, 0.36f)];

    public ClipPlayer? ani;

    /// <summary>Shines on whoever has been saved.</summary>
    public SceneObject? spotlight;

    /// <summary>Where whoever is out leaves the stage; its leaf hangs down when it is open.</summary>
    public SceneObject? trapdoor;

    public bool IsDead { get; private set; }

    /// <summary>What became of him, once he is out.</summary>
    public DeathType deathType { get; private set; }

    /// <summary>What should protect him fell on him.</summary>
    [field: NotStored] public bool IsHurtByLine { get; set; }

    private Vector3 start;

    private ShieldGameMgr Game => Root.Any<ShieldGameMgr>()!;

    /// <summary>Something hits him. False if he is already out, or the round is over.</summary>
    public bool Hurt(DeathType type)
    {
        if (IsDead || !Game.IsShowing) return false;
        Death(type);
        return true;
    }

    public void Death(DeathType type)
    {
        IsDead = true;
        deathType = type;
        if (type == DeathType.Fall)
        {
            Get<Collider2D>()!.IsTrigger = true;
            Get<Body2D>()!.Velocity = new(0, Hop, 0);
        }

        if (type == DeathType.Bomb) StartRoutine(Smoulder(), rests: false);
        ani!.Play(type == DeathType.Cry ? "sad" : "fall", 0.1f);
        Game.Lose();
    }

    public void FailGame()
    {
        Object.Feel(Mood.Sad);
        if (deathType != DeathType.Fall && trapdoor != null) CallLater(Exit, Woe);
    }

    public void SuccessGame()
    {
        ani!.Play("cheer", 0.15f);
        if (spotlight != null) spotlight.SetActive(true);
        Object.Feel(Mood.Grin);
    }

    protected override void OnCreate()
    {
        Object.Layer = LayerUtily.PlayerLayer;
        Object.Feel(Mood.Scared);
        start = Transform.Position;
    }

    /// <summary>Through the trapdoor. His hat stays.</summary>
    private void Exit()
    {
        var place = trapdoor!.Transform.Position;
        if (MathF.Abs(Transform.Position.Y - start.Y) > Level) return;
        trapdoor.Transform.Position = place with { X = Transform.Position.X };
        trapdoor.SetActive(true);
        trapdoor.Transform.PunchScale(new(0.12f), 0.3f, 3);
        Get<Body2D>()!.Enabled = false;
        World.Sounds.Play("lever");
        World.Sounds.Play("fall", 0.7f);
        var figure = ani!.Transform;
        if (figure.FindDeep("hat") is { } hat && hat.Object.Get<MeshRenderer>() != null)
        {
            // A copy, as his motions go on moving his own.
            var left = World.Instantiate(hat.Object, hat.Parent!).Transform;
            hat.Object.SetActive(false);
            left.SetParent(Transform.Parent, keepPose: true);
            left.MoveYTo(place.Y + 0.15f, 0.6f).Ease(Ease.BounceOut).Delay(0.15f);
            left.TurnTo(Vector3.Zero, 0.4f).Delay(0.15f);
        }

        foreach (var part in figure.Object.GetAllBelow<Renderer>(true)) part.Order = Below;
        // Farther away nothing looks smaller here.
        figure.Position += new Vector3(0, 0, 4);
        figure.MoveYTo(figure.Position.Y - Depth, DropSeconds).Ease(Ease.QuadIn);
    }

    private IEnumerator Smoulder()
    {
        var parts = Object.GetAllBelow<MeshRenderer>().ToArray();
        for (var i = 1; ; i = 1 - i)
        {
            foreach (var part in parts) part.Values.Set("_Color", Soot[i]);
            yield return Flicker;
        }
    }
}
