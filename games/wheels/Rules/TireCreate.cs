using Engine;
using Kit;

namespace ZozovevaReved;

/// <summary>The player's car. The camera goes along with it.</summary>
public sealed class TireCreate : Rider
{
    private const float Lag = 4;

    /// <summary>Seconds at one place, after which he asks himself why.</summary>
    private const float Patience = 1.2f;

    private const float Still = 0.35f;

    /// <summary>From the car.</summary>
    public Vector3 CameraOffset;

    public Transform Camera_player = null!;

    private Vector3 seen;
    private float stands, fastest;
    private bool reachend;

    /// <summary>He does not get on.</summary>
    public bool IsStuck => stands > Patience;

    protected override Color Chalk => Color.Rgb(0xFCE24F);

    public override void ChangeTire(Tires tires)
    {
        base.ChangeTire(tires);
        (stands, fastest) = (0, Z);
        World.Sounds.Play("pop 2");
        GameSigns.HideHint(World, forGood: true);
        Race.cjkongzhiqi.Crates.SetActive(false);
        if (!Race.isgame) carrig.Velocity = new(0, 1.5f, 0);
    }

    /// <summary>To whoever is first, and then the result.</summary>
    public void FinishCamera(bool wins)
    {
        if (reachend) return;
        reachend = true;
        Race.isgame = false;
        CallLater(wins ? GameWin : GameLose, 1);
    }

    protected override void OnCreate() => Race.changjcaozuo = this;

    protected override void OnUpdate()
    {
        if (!Race.isgame) return;
        stands = Z > fastest + Still ? 0 : stands + Clock.Delta;
        if (stands == 0) fastest = Z;
        mankongzhi.Ask(IsStuck);
    }

    protected override void OnLateUpdate()
    {
        if (Car == null) return;
        var place = reachend && Race.cjkongzhiqi.gametype == 2 ? Race.aicaozuo.Car.Position - new Vector3(0, Race.aicaozuo.Lane, 0) : carrig.DrawnPosition;
        seen = seen == default ? place : Vector3.Lerp(seen, place, Clock.Share(Lag));
        Camera_player.Position = new Vector3(0, seen.Y, place.Z * 0.6f + seen.Z * 0.4f) + CameraOffset;
    }

    private void GameWin() => Object.Get<ZozovevaRevedLevelEnter>()!.GameSuccess();

    private void GameLose() => Object.Get<ZozovevaRevedLevelEnter>()!.GameFail();
}
