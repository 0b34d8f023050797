namespace DaroVova;

/// <summary>Shows the time, and how far the player and his opponent have come.</summary>
public sealed class BattleView : LevelSigns
{
    private const float TrackEnd = 243;

    public Text Text_Time = null!;
    public Text Text_Tip = null!;
    public Image Icon_Player = null!;
    public Image Icon_Ai = null!;

    // The track with two and with three marks.
    public SceneObject p2 = null!;
    public SceneObject p3 = null!;

    /// <summary>Where the marks are, from left to right.</summary>
    public float[] processX = [];

    protected override SceneObject Tip => Text_Tip.Object;

    public void UpdateTime(float num) => Text_Time.Content = ToTimeFormat(num);

    /// <summary>Minutes and seconds of the running hour.</summary>
    public static string ToTimeFormat(float time)
    {
        var seconds = (int)time % 3600;
        return $"{seconds / 60:D2}:{seconds % 60:D2}";
    }

    public void initProcess(int partLenth)
    {
        var isLong = partLenth == 3;
        p2.SetActive(!isLong);
        p3.SetActive(isLong);
        processX = isLong ? [-TrackEnd, 0, TrackEnd] : [-TrackEnd, TrackEnd];
        ShowProcess_Player(0, false);
        ShowProcess_Ai(0, false);
    }

    public void ShowProcess_Player(int playIndex, bool isAni) => Move(Icon_Player.Rectangle, playIndex, isAni);

    public void ShowProcess_Ai(int AiIndex, bool isAni) => Move(Icon_Ai.Rectangle, AiIndex, isAni);

    private void Move(Rectangle icon, int mark, bool isAni)
    {
        // A long race has more stops than marks.
        var target = icon.AnchoredPosition with { X = processX[Math.Min(mark, processX.Length - 1)] };
        icon.KillTweens();
        if (isAni) icon.SlideTo(target, GameDefine.FlyTime);
        else icon.AnchoredPosition = target;
    }
}
