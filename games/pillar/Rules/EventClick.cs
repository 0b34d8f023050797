namespace PillarRace;

/// <summary>Throws ten knives a second while a finger lies anywhere on the screen.</summary>
public sealed class EventClick : PillarPart, IPointerDown, IPointerUp
{
    private const float Rate = 10;

    private float istinetime;

    /// <summary>A finger is down.</summary>
    public bool isdian { get; private set; }

    void IPointerDown.OnPointerDown(PointerEvent pointer)
    {
        if (!Game.iskaishi) return;
        // The first one at once; but when the race begins, he must be up in the air before.
        (isdian, istinetime) = (true, Game.camer.isflag ? 2 : 0);
        Game.camer.Onstar();
    }

    void IPointerUp.OnPointerUp(PointerEvent pointer) => isdian &= World.Pointers.All.Any(other => other != pointer && other.Pressed == Object);

    /// <summary>It would not hear the finger go.</summary>
    protected override void OnDisable() => isdian = false;

    protected override void OnUpdate()
    {
        if (!isdian) return;
        istinetime += Rate * Clock.Delta;
        if (istinetime <= 1) return;
        istinetime = 0;
        Game.chayidao.Chayidao();
    }
}
