namespace ZizuVere;

/// <summary>Before the start a hand shows how one rolls snow: round and round. The first touch sends it away, and everybody off.</summary>
public sealed class UIManager : ComponentSingleton<UIManager>
{
    /// <summary>Degrees in a second.</summary>
    private const float Turning = 108;

    /// <summary>The hand, and the middle of its circle.</summary>
    public Transform HandUI = null!, RotatePoint = null!;

    public void ReLoadScene() => GameManagerZizuVere.Instance!.ReLoadScene();

    public void Game_Close() => ZizuVereEnter.Instance.Close();

    /// <summary>It is over: there is nothing to leave or to begin again any more.</summary>
    public void CloseUI() => GameSigns.HideAll(World);

    protected override void OnUpdate()
    {
        if (GameManagerZizuVere.Instance!.HasBegun)
        {
            HandUI.Object.SetActive(false);
            Enabled = false;
            return;
        }

        var middle = RotatePoint.Position;
        HandUI.Position = middle + Vector3.Transform(HandUI.Position - middle, Rotation.FromEuler(0, 0, Turning * Clock.UnscaledDelta));
    }
}

/// <summary>From the first touch on, an arrow hangs where one should go. It has done its work when one is there.</summary>
public sealed class NewPlayerGuild : Component
{
    private const float Near = 1, Swing = 0.5f;

    public Transform jianTou = null!, player = null!;

    /// <summary>Up and down, for ever.</summary>
    public void TraDoMove(Transform tra, float dis, float time)
    {
        tra.KillTweens();
        tra.MoveBy(new(0, dis, 0), time).Ease(Ease.Linear).PingPong();
    }

    protected override void OnStart() => jianTou.Object.SetActive(false);

    protected override void OnUpdate()
    {
        if (!jianTou.Object.IsActive)
        {
            if (!World.Input.WentDown) return;
            jianTou.Object.SetActive(true);
            TraDoMove(jianTou, Swing, Swing);
        }

        var way = jianTou.Position - player.Position;
        if (new Vector2(way.X, way.Z).Length() < Near) Object.Destroy();
    }
}
