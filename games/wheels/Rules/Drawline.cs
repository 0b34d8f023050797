using Engine;
using Kit;

namespace ZozovevaReved;

/// <summary>The slate. A line that is done becomes wheels, and stays there until the next one.</summary>
public sealed class Drawline : RacePart
{
    /// <summary>How much longer the slate's units are than those of its rules.</summary>
    private const float Units = 215 / 0.64f;

    /// <summary>Fewer points are a tap.</summary>
    private const int Least = 3;

    public Pen pen = null!;

    /// <summary>Half the width and height on which one can draw.</summary>
    public Vector2 Half;

    /// <summary>After the end.</summary>
    [NotStored] public bool stopdraw;

    public bool ondraw => pen.IsDrawing;

    protected override void OnCreate()
    {
        pen.Enabled = false;
        pen.Done += Finish;
    }

    protected override void OnUpdate()
    {
        var input = World.Input;
        if (stopdraw)
        {
            if (ondraw) pen.Clear();
            return;
        }

        // A finger that leaves it draws along its edge.
        var finger = Clamp(input.Position);
        if (input.WentDown && Vector2.Distance(finger, input.Position) < 2 && !World.Pointers.IsOverInterface(input.Position)) pen.Begin(finger);
        else if (input.IsHeld) pen.Draw(finger);
        if (input.WentUp) pen.End();
    }

    private Vector2 Clamp(Vector2 finger)
    {
        var (eye, slate) = (World.MainCamera!, pen.Transform);
        var (low, high) = (eye.WorldToScreen(slate.ToWorld(new(-Half, 0))), eye.WorldToScreen(slate.ToWorld(new(Half, 0))));
        return Vector2.Clamp(finger, Vector2.Min(low.AsVector2(), high.AsVector2()), Vector2.Max(low.AsVector2(), high.AsVector2()));
    }

    private void Finish()
    {
        if (pen.Stroke.Points.Count < Least) return;
        Race.changjcaozuo.ChangeTire(new([.. pen.Stroke.Points.Select(static point => point * Units)]));
        Race.cjkongzhiqi.Count.Begin();
    }
}
