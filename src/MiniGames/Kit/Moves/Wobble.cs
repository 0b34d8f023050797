namespace Kit;

/// <summary>Something soft: its picture is squashed whenever its body hits something.</summary>
public sealed class Wobble : Component, IContactHooks
{
    private const float Softness = 0.035f;
    private const float Most = 0.2f;
    private const float SlowestHit = 1;

    /// <summary>It grows less aside than it is squashed, so that it stays inside of what holds it.</summary>
    private const float Aside = 0.25f;

    /// <summary>What is squashed; the colliders keep their shape.</summary>
    public Transform? Picture;

    private Tween? squash;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (Picture == null || contact.Speed < SlowestHit || squash is { IsRunning: true }) return;
        var by = MathF.Min(contact.Speed * Softness, Most);
        // Seen from the picture, which may lie on its side.
        var isUpright = MathF.Abs(Vector3.Dot(Picture.Up, contact.Normal)) > 0.7f;
        squash = Picture.PunchScale(isUpright ? new(by * Aside, -by, 0) : new(-by, by * Aside, 0), 0.7f, 6, 0.8f);
    }
}
