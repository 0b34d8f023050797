/*
 * Turns a standing block into a rigid body the first time a collider tagged tag1 enters it, after
 * which belts push it sideways. A null rg means it still stands. Break reports to BreakerManager
 * twice: Lose takes the block out of the structure, AddDropCount counts it towards the end of the
 * level.
 */
namespace ZevireVirevav;

/// <summary>A block of the building. The saw breaks it loose, belts carry it away from the middle.</summary>
public sealed class Breaker : Component, ITriggerHooks
{
    private const float Drag = 2;
    private static readonly Color Signal = Color.Rgb(0xFFB01F);

    /// <summary>On a belt.</summary>
    public float speed = 1;

    private Body? rg;
    private float x;
    private Tween? blinking;

    public bool IsLoose => rg != null;

    /// <summary>Its place in the building.</summary>
    internal (int X, int Y) Cell { get; set; }

    protected override void OnStart() => x = BreakerManager.Instance!.Transform.Position.X;

    public void Blink()
    {
        var look = Get<MeshRenderer>()!;
        blinking = look.ColorTo(Color.Lerp((Color)look.Values.Get("_Color", Vector4.One), Signal, 0.8f), 0.3f).PingPong();
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != NameCode.tag1) return;
        if (rg == null) Break();
        // Pipeline, ClearBreaker and Hold.Crush pick out blocks by this layer.
        Object.Layer = NameCode.LayerL13;
    }

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (rg == null || other.Object.Layer != NameCode.LayerL15) return;
        rg.Velocity = rg.Velocity with { X = Transform.Position.X < x ? -speed : speed };
    }

    private void Break()
    {
        var level = BreakerManager.Instance!;
        level.PlayBreakSound();
        level.Lose(this);
        // The block may be hit while Hold is still lowering it, and that tween would compete with
        // the new body.
        Transform.KillTweens();
        blinking?.Restart();
        blinking?.Kill();
        rg = Object.Add<Body3D>();
        rg.Mass = level.singleBreakerMass;
        rg.Drag = Drag;
        rg.SpinDrag = Drag;
        rg.Frozen = Axes.MoveZ;
        World.Effects.Play("chips", Transform.Position, color: (Color)Get<MeshRenderer>()!.Values.Get("_Color", Vector4.One));
        // Comes after rg is set, because this call can make the remaining blocks blink and skips
        // those that are loose.
        level.AddDropCount();
    }
}
