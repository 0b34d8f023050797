namespace PillarRace;

/// <summary>When the rival throws: a few knives at once, then a pause; and a whole row of them after each high jump.</summary>
public sealed class AIControl : PillarPart
{
    private const float ThrowRate = 10;

    /// <summary>The shortest pause, as a share of the longest one.</summary>
    private const float Least = 1 / 7f;

    /// <summary>The careful one wants more room above the next slot.</summary>
    private const float Care = 0.6f;

    /// <summary>How many knives he throws at once, at most.</summary>
    public int shejimax = 4;

    /// <summary>Seconds of his longest pause.</summary>
    public float LongestPause = 3.5f;

    private float istinetime, pause;
    private int left;

    /// <summary>He throws, or waits until he can.</summary>
    public bool isdian { get; private set; }

    /// <summary>His next jump is a high one.</summary>
    public bool isAIcombo;

    /// <summary>Before the player's first touch, and after the end.</summary>
    public bool isgameover { get; private set; } = true;

    public void StarGame()
    {
        isgameover = false;
        RandowmSheji();
    }

    /// <summary>Some knives, without a reason.</summary>
    public void RandowmSheji() => Begin(World.Dice.Range(1, shejimax + 1));

    /// <summary>After a high jump.</summary>
    public void PeiZhiSheji()
    {
        if (!isgameover) Begin(LevelData.Getdata().ailianshe);
    }

    /// <summary>Time for a pause.</summary>
    public void ShejiOver() => (isdian, pause) = (false, World.Dice.Range(Least, 1) * LongestPause);

    public void GameOver() => (isdian, isgameover) = (false, true);

    protected override void OnCreate() => Game.aikongzhi = this;

    protected override void OnUpdate()
    {
        if (isgameover) return;
        if (!isdian)
        {
            pause -= Clock.Delta;
            if (pause < 0) RandowmSheji();
            return;
        }

        istinetime += ThrowRate * Clock.Delta;
        if (istinetime <= 1) return;
        istinetime = 0;
        Sheji();
    }

    private void Begin(int throws) => (isdian, left) = (true, throws);

    private void Sheji()
    {
        var thrower = Game.aichayidao!;
        if (!thrower.isclick || Game.qiuqiuai!.ball.istan) return;
        if (left > 0 && !IszhaBall())
        {
            left--;
            thrower.Chayidao();
        }
        else ShejiOver();
    }

    private bool IszhaBall() => LevelData.Getdata().nandu > 0 && Game.qiuqiuai!.Transform.Position.Y - Game.aichayidao!.DangQianY() < Care;
}
