using System.Collections;

namespace ZedovaVuvavuMiniGame;

/// <summary>What a finger can tap.</summary>
public interface IClickable
{
    void OnClicked();
}

/// <summary>The plug at the lower end of a rope.</summary>
public sealed class RopePlugger : Component, IClickable
{
    private Tween? hop;

    public Rope rodHost = null!;

    /// <summary>Where the rope comes out of it.</summary>
    public Vector3 Neck;

    /// <summary>How it stands in a place.</summary>
    public Quaternion Rest { get; private set; }

    public void OnClicked() => ZedovaVuvavuGame.instance!.OnRodPluggerClicked(this);

    /// <summary>Reminds the player that one can lift it.</summary>
    public void Hop() => hop = Transform.Punch(new(0, 0.25f, 0), 0.5f, 3);

    /// <summary>From now on it goes where its rope takes it; a hop would take it back.</summary>
    public void StandStill() => hop?.Kill();

    /// <summary>Shakes its head.</summary>
    public void Refuse()
    {
        World.Sounds.Play("error");
        Transform.PunchTurn(new(0, 0, 12), 0.35f, 4);
    }

    protected override void OnCreate() => Rest = Transform.Rotation;
}

/// <summary>Winds the rope in.</summary>
public sealed class RopeLengthController : Component
{
    private float originLength;
    private Routine? shortening;

    public ParticleRope rope = null!;

    /// <summary>Units a second.</summary>
    public float speed = 4;

    public void ShortenRope()
    {
        AudioManager.Play("chainfinish");
        shortening?.Stop();
        shortening = StartRoutine(Shorten());
    }

    public void ResetLength()
    {
        shortening?.Stop();
        rope.Length = originLength;
    }

    protected override void OnStart() => originLength = rope.Length;

    private IEnumerator Shorten()
    {
        while (rope.Length - speed * Clock.Delta > 0)
        {
            rope.Length -= speed * Clock.Delta;
            yield return null;
        }

        rope.Length = 0;
    }
}

/// <summary>The nut into which a freed rope is wound.</summary>
public sealed class NutController : Component
{
    /// <summary>Turns a second.</summary>
    public float moveSpeed = 2;

    public bool turn { get; private set; }

    public void TurnNut() => turn = true;

    protected override void OnUpdate()
    {
        if (turn) Transform.LocalEuler += new Vector3(0, 0, 360 * moveSpeed * Clock.Delta);
    }
}

/// <summary>Hangs on a rope: as far down as it is told, and a little before it.</summary>
public sealed class RopeCharm : Component
{
    public ParticleRope rope = null!;

    /// <summary>Of the rope's length, from above.</summary>
    public float share = 0.5f;

    /// <summary>In front of the rope.</summary>
    public float before = 0.25f;

    private readonly List<Vector3> shown = [];

    protected override void OnLateUpdate()
    {
        rope.CopyShown(shown);
        var place = shown[(int)(share * (shown.Count - 1))] - new Vector3(0, 0, before);
        // It swings a little behind.
        Transform.LocalEuler = Transform.LocalEuler with { Z = Math.Clamp((place.X - Transform.Position.X) * 90, -35, 35) };
        Transform.Position = place;
    }
}
