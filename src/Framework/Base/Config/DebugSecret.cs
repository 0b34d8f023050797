namespace Zuz.Base;

/// <summary>Opens when the three columns of the screen are pressed in a given order, without a pause of a second.</summary>
/// <param name="code">Columns 1 to 3, from the left.</param>
public class DebugSecret(int[] code)
{
    private const int Columns = 3;
    private const float LongestPause = 1;

    public int[] keys = code;
    public int rate;
    public float lastTime;
    public bool matched;

    /// <summary>To be called once a frame.</summary>
    public bool Check()
    {
        if (rate >= keys.Length) return matched = true;
        var world = World.Current;
        if (!world.Input.DidAnythingGoDown) return matched;

        var now = (float)world.Clock.RealTime;
        if (rate > 0 && now - lastTime >= LongestPause)
        {
            if (now - lastTime > LongestPause) rate = 0;
            return matched;
        }

        var column = (int)(world.Input.Position.X * Columns / world.Device.ScreenSize.X) + 1;
        if (column == keys[rate])
        {
            rate++;
            lastTime = now;
        }

        return matched;
    }

    public void Reset()
    {
        matched = false;
        rate = 0;
    }

    public bool IsChecked() => matched;
}
