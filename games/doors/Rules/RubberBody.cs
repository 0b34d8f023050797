namespace ShapeRun;

/// <summary>A figure that can be blown up: its belly grows, and its arms make room.</summary>
public sealed class RubberBody : Component
{
    /// <summary>So far an arm goes outwards for each unit that the belly is wider than usual.</summary>
    private const float Room = 0.3f;

    private float weight = 50;
    private Transform belly = null!, left = null!, right = null!;
    private float shoulder;

    /// <summary>0 is thin, 100 as round as can be.</summary>
    public float GetBlendShapeWeight(int shape = 0) => weight;

    public void SetBlendShapeWeight(int shape, float value)
    {
        weight = value;
        Show();
    }

    protected override void OnCreate()
    {
        belly = Transform.FindDeep("belly")!;
        left = Transform.FindDeep("left arm")!;
        right = Transform.FindDeep("right arm")!;
        shoulder = right.LocalPosition.X;
        Show();
    }

    private void Show()
    {
        var wide = weight < 50 ? 0.5f + weight / 100 : weight / 50;
        belly.LocalScale = new(wide, 0.7f + wide * 0.3f, wide);
        var aside = shoulder + MathF.Max(-0.06f, (wide - 1) * Room);
        left.LocalPosition = left.LocalPosition with { X = -aside };
        right.LocalPosition = right.LocalPosition with { X = aside };
    }
}
