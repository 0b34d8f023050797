using Quib;

namespace DiviveZeri.Dezi;

public enum WallType2
{
    Normal,

    /// <summary>Kicks the ball on.</summary>
    Bounce,

    /// <summary>Costs a heart.</summary>
    Death,
}

/// <summary>Whatever the ball can run into. It lights up and jumps for a moment.</summary>
public sealed class DeziLevel_Wall : QuibMono, IContactHooks
{
    private const float FlashIn = 0.2f;
    private const float FlashOut = 0.7f;
    private const float Jump = 0.3f;

    /// <summary>Where its surface is flatter than this, the ball has only landed on it.</summary>
    private const float Top = 0.7f;

    private static readonly Color[] Flickers = [new(0, 0.54f, 0.88f), new(0.89f, 0.39f, 0), new(0.61f, 0, 0.76f)];

    /// <summary>The ball runs along it, as fast as before.</summary>
    public bool follow;

    public WallType2 wallType;

    /// <summary>What jumps. Not the wall itself, which must stay as it is for the ball.</summary>
    public Transform? look;

    private MeshRenderer[] parts = [];
    private Vector3 size;
    private float age = FlashIn + FlashOut;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.OtherObject.Get<DeziLevel_Ball>() is not { fired: true } ball || MathF.Abs(contact.Normal.Y) > Top) return;
        age = 0;
        // One that it follows still kicks it, or costs its life.
        if (!follow || !ball.Follow(contact.Normal))
        {
            Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("ball_strike", 2);
            Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile("MINI_xiaoqiu_pengzhuang", 1, contact.Point);
            ball.Reflect(contact.Normal);
        }
        else if (wallType == WallType2.Normal) return;

        switch (wallType)
        {
            case WallType2.Normal:
                Vibrate(HapticType.LightImpact);
                break;
            case WallType2.Bounce:
                Vibrate(HapticType.SoftImpact);
                ball.Bounce(ball.rb!.Velocity with { Y = 0 });
                break;
            case WallType2.Death when !ball.passed:
                Vibrate(HapticType.RigidImpact);
                if (ball.lifeCount > 1) Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("Wall_Not_Collision", 2);
                ball.FailOnce();
                break;
        }
    }

    protected override void OnStart()
    {
        parts = [.. Object.GetAllBelow<MeshRenderer>()];
        if (look != null) size = look.LocalScale;
    }

    protected override void OnUpdate()
    {
        if (age >= FlashIn + FlashOut) return;
        age += Clock.Delta;
        var share = age < FlashIn ? age / FlashIn : MathF.Max(0, 1 - (age - FlashIn) / FlashOut);
        var glow = Color.Lerp(new(0, 0, 0), DeziColorMgr.ColorToEmission(Flickers[(int)wallType], 0), share * 1.6f);
        foreach (var part in parts) part.Values.Set("_EmissionColor", glow);
        if (look != null) look.LocalScale = size with { Y = size.Y * (1 + Jump * share * share * share) };
    }

    private void Vibrate(HapticType type) => Root.Any<VibrationMgr>()!.PlayPreset(type);
}
