namespace PillarRace;

/// <summary>Throws ten knives a second while a finger lies anywhere on the screen.</summary>
public sealed class EventClick : PillarPart, IPointerDown
{
    private const float Rate = 10;

    private float istinetime;
    private bool hasBegun;

    /// <summary>A finger is down.</summary>
    public bool isdian => hasBegun && World.Pointers.On(this) is not null;

    void IPointerDown.OnPointerDown(PointerEvent pointer)
    {
        if (!Game.iskaishi) return;
        // The first one at once; but when the race begins, he must be up in the air before.
        (hasBegun, istinetime) = (true, Game.camer.isflag ? 2 : 0);
        Game.camer.Onstar();
    }

    protected override void OnUpdate()
    {
        if (!isdian) return;
        istinetime += Rate * Clock.Delta;
        if (istinetime <= 1) return;
        istinetime = 0;
        Game.chayidao.Chayidao();
    }
}
