namespace ZavorUzaz;

/// <summary>One of the train.</summary>
public sealed class Ball : Component
{
    private const float Sugar = -4.7f, Flat = 0.7f, Wide = 1.2f;

    /// <summary>One for each level modulo 3.</summary>
    public Transform[] BallSkin = [];

    public Body3D mRig = null!;

    /// <summary>Holds all that is seen.</summary>
    public Transform Looks = null!;

    private bool isFalling;

    public void init() => mRig.Kind = BodyKind.Kinematic;

    /// <summary>Nothing holds it any more.</summary>
    public void FallDowm()
    {
        Transform.KillTweens();
        mRig.Kind = BodyKind.Dynamic;
        mRig.Velocity = new(0, -1, 1.2f);
        isFalling = true;
        Object.Feel(Mood.Sad);
    }

    /// <summary>It lies in the box at the end, where others come to lie on it.</summary>
    public void DropIn()
    {
        mRig.Kind = BodyKind.Dynamic;
        CallLater(() => Object.SetActive(false), 0.4f);
    }

    public void SetSkin(int curlv)
    {
        for (var i = 0; i < BallSkin.Length; i++) BallSkin[i].Object.SetActive(i == (curlv + 2) % 3);
    }

    /// <summary>Gives way, and is round again.</summary>
    public void Squash()
    {
        Looks.KillTweens();
        Looks.LocalScale = new(Wide, Flat, Wide);
        Looks.ScaleTo(1, 0.3f).Ease(Ease.BackOut);
    }

    /// <summary>Comes out of the one before it.</summary>
    public void Pop()
    {
        Looks.LocalScale = new(0.2f);
        Looks.ScaleTo(1, 0.25f).Ease(Ease.BackOut);
        Looks.LocalEuler = new(0, World.Dice.Range(-14f, 14f), World.Dice.Range(-20f, 20f));
    }

    protected override void OnUpdate()
    {
        if (!isFalling || Transform.Position.Y > Sugar) return;
        isFalling = false;
        World.Effects.Play("splash", Transform.Position);
        World.Sounds.Play("oh", 0.5f);
        Object.SetActive(false);
    }
}
