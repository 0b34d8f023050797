/*
 * Keeps the number and the age bar in step with the crowd. OnUpdate compares the crowd's count and
 * years with those last shown, and redraws the part that differs. The age is the first entry of
 * Avatars whose MaxLevel reaches the whole years; its index also picks the portrait, so Faces must
 * follow the same order.
 */
using zezoraridadadude.Script.GameCore.Level;

namespace zezoraridadadude.look;

/// <summary>Over the crowd: how many they are, and how near the next age is.</summary>
public sealed class HeadCount : Component
{
    private const float Pop = 0.22f, Seconds = 0.3f;

    public Text Number = null!;

    /// <summary>Only where the track has gates of time.</summary>
    public SceneObject Age = null!;

    public Bar Bar = null!;
    public Image Now = null!;
    public Image Next = null!;

    /// <summary>A portrait for each age.</summary>
    public List<Sprite> Faces = [];

    /// <summary>
    /// No count is -1, so the first update writes the number, and the test for zero spares it the
    /// punch.
    /// </summary>
    private int count = -1;
    private float years = -1;

    protected override void OnEnable()
    {
        if (RunLevel.Instance is var level && level != null) Age.SetActive(level.HasAges);
    }

    protected override void OnUpdate()
    {
        var level = RunLevel.Instance!;
        var crowd = level.MainPlayer;
        if (crowd == null) return;
        if (count != crowd.BeLedActors.Count)
        {
            if (count >= 0)
            {
                // A punch cut short would leave a wrong scale for the next to start from.
                Number.Transform.KillTweens();
                Number.Transform.LocalScale = Vector3.One;
                Number.Transform.PunchScale(new(Pop), Seconds, 3);
            }

            Number.Content = $"{count = crowd.BeLedActors.Count}";
        }

        if (years == crowd.Years) return;
        years = crowd.Years;
        var ages = level.AvatarData.Avatars;
        var age = Math.Max(0, ages.FindIndex(stage => stage.MaxLevel >= (int)years));
        var from = age == 0 ? 0 : ages[age - 1].MaxLevel;
        if (Now.Sprite != Faces[age]) Now.Transform.PunchScale(new(0.4f), 0.5f, 3);
        Now.Sprite = Faces[age];
        Next.Sprite = Faces[Math.Min(age + 1, ages.Count - 1)];
        // Who is still to come is a shadow.
        Next.Color = age == ages.Count - 1 ? Color.White : Color.Rgb(0x6A5AA0);
        // With MaxLevel 10 before and 19 now, 15 years give (15 - 10) / (20 - 10) = 0.5. The 1 is
        // there because years are cut to whole ones: 19.9 is still this age.
        Bar.Value = age == ages.Count - 1 ? 1 : (years - from) / (ages[age].MaxLevel + 1 - from);
    }
}
