namespace ZevireVirevav;

/// <summary>A hand that shows how to steer, along a way marked by the first children of its parent, until the first touch.</summary>
public sealed class Prompt : Component
{
    private const int Curves = 4;
    private const float CurveTime = 0.8f;

    public List<Vector3> vector3s = [];

    protected override void OnStart()
    {
        foreach (var marker in Transform.Parent!) vector3s.Add(marker.LocalPosition);
        var show = this.Sequence();
        for (var i = 0; i < Curves * 2; i += 2)
        {
            var way = new Spline([vector3s[i], .. Bezier.Bezier2Path(vector3s[i], vector3s[i + 1], vector3s[i + 2])], SplineKind.Straight);
            show.Append(this.Count(0, 1, CurveTime, share => Transform.LocalPosition = way.At(share)).Ease(Ease.Linear));
        }

        show.Loop();
    }

    protected override void OnUpdate()
    {
        if (World.Input.WentDown) Transform.Parent!.Object.SetActive(false);
    }
}
