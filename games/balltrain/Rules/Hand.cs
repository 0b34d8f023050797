namespace ZavorUzaz;

/// <summary>Holds the first ball, and throws it onto the course.</summary>
public sealed class Hand : Component
{
    public const string MainBall = "MainBall";

    public Transform ballRoot = null!;

    /// <summary>Its clips are "Idle" and "newthrow"; the second one calls <see cref="ThrowBall"/>.</summary>
    public ClipPlayer ani_hand = null!;

    public SceneObject ballPrefab = null!;

    public void Init()
    {
        ani_hand.Play("Idle");
        if (ballRoot.Find(MainBall) is not null) return;
        var ball = World.Instantiate(ballPrefab, ballRoot);
        ball.Name = MainBall;
        ball.SetActive(true);
        ball.Transform.LocalPosition = default;
        ball.Transform.LocalRotation = Quaternion.Identity;
    }

    public void Throw() => ani_hand.Play("newthrow");

    public void ThrowBall()
    {
        if (ballRoot.Find(MainBall) is not { } ball) return;
        var level = GetAbove<LevelEnter>()!;
        World.Effects.Play("smoke", ball.Position);
        World.Sounds.Play("cannon", 0.6f);
        ball.SetParent(level.Transform);
        level.ThrowToFirst();
    }
}
