namespace PillarRace;

/// <summary>Through it the parts of a game find each other. Each enters itself when it is created.</summary>
public sealed class MyGameManager
{
    private static readonly PerGame<MyGameManager> One = new(static () => new());

    public static MyGameManager Getinstance => One.Value;

    public Manager kongzhiqi = null!;
    public PillarRaceLevelEnter uicontolr = null!;
    public int leveNum = 1;

    /// <summary>Lives of the player.</summary>
    public int qiuNum = 3;

    /// <summary>Touches count.</summary>
    public bool iskaishi;

    public ComboScr _comboscr = null!;
    public TemplatesScr _templates = null!;
    public ChaDao chayidao = null!;
    public PlayerBallScr qiuqiu = null!;
    public FirstManager onemanager = null!;
    public JingDuTiao jindu = null!;
    public BallNumber zhapo = null!;
    public CameraControl camer = null!;
    public GeziInstaned changezi = null!;
    public TishiScr tishi = null!;
    public SoundManager sounds = null!;

    /// <summary>What stands round the tower.</summary>
    public SceneObject changj = null!;

    // Only where there is a rival.
    public AIChaDao? aichayidao;
    public AIControl? aikongzhi;
    public AIBallScr? qiuqiuai;

    /// <summary>Where the surroundings are put, and how they are turned (w).</summary>
    public Vector4[] xuedi = [new(0, 0, 0, 0), new(743, 0, 113, 0), new(12, 0, 111, 72)];

    public Vector4[] zisechangj = [new(0, 0, 0, 0), new(0, 0, 0, 106), new(0, 0, 0, 223)];

    public Vector4[] youlechangj = [new(0, 0, 0, 0), new(0, 0, 0, 75), new(0, 0, 0, 145)];

    public Levels Level => LevelData.Of(leveNum);

    public int GetSceneid() => Level.Scene;
}

/// <summary>Whatever belongs to this game.</summary>
public abstract class PillarPart : Component
{
    protected static MyGameManager Game => MyGameManager.Getinstance;
}
