namespace Content;

public sealed partial class Place
{
    /// <summary>The whole screen is a stick that comes to the thumb, for whatever steers by it.</summary>
    public Place Steering<T>(Action<T>? change = null) where T : Stick
    {
        var area = Touch<T>();
        var ring = widgets.Show(area.Object.Transform, "stick/ring").Rectangle;
        var knob = widgets.Show(ring, "stick/knob").Rectangle;
        return area.With<T>(stick =>
        {
            stick.Ring = ring;
            stick.Knob = knob;
            stick.HidesAtRest = true;
        }).With(change);
    }
}
