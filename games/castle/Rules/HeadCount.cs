namespace RediziVovi;

/// <summary>How many we are, and how many they are: one can do the sum before one mows.</summary>
public sealed class HeadCount : Component
{
    private const float Nod = 0.25f, NodTime = 0.25f;

    public GrassGameController Controller = null!;
    public Text Ours = null!, Theirs = null!;

    private int ours, theirs;

    protected override void OnUpdate()
    {
        Show(Ours, ref ours, Controller.GetAllSodier().Count);
        Show(Theirs, ref theirs, Controller.Enemies.Count);
    }

    private static void Show(Text sign, ref int shown, int count)
    {
        if (shown == count) return;
        shown = count;
        sign.Content = $"{count}";
        sign.Transform.KillTweens();
        sign.Transform.LocalScale = Vector3.One;
        sign.Transform.PunchScale(new(Nod), NodTime);
    }
}
