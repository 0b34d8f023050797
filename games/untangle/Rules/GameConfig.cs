namespace ZedovaVuvavuMiniGame;

/// <summary>Where ropes and plug places stand: that depends on nothing but how many there are.</summary>
public static class GameConfig
{
    public const int MostRopes = 4, MostPlugPlaces = 5;

    /// <summary>What the entry and the game tell each other.</summary>
    public enum ZedovaVuvavuEnter_MsgCode
    {
        STAGE_NONE = 1,
        STAGE_OPEM,
        STAGE_RESET,
        STAGE_PAUSE,
        STAGE_RESUME,
        STAGE_FAIL,
        STAGE_CLOSE,
        GAME_SUCCESS,
        GAME_FAIL,
        GAME_CLOSE,
    }

    /// <summary>The first row is that of a single rope.</summary>
    public static readonly IReadOnlyList<PosInfo> RopePosInfo = Rows(MostRopes, 0.4f, 2.11f);

    /// <inheritdoc cref="RopePosInfo"/>
    public static readonly IReadOnlyList<PosInfo> PlugPlacePosInfo = Rows(MostPlugPlaces, 0.74f, 0);

    private static PosInfo[] Rows(int most, float gap, float z) =>
        [.. Enumerable.Range(1, most)
            .Select(count => new PosInfo { vector3s = [.. Enumerable.Range(0, count).Select(i => new Vector3((i - (count - 1) / 2f) * gap, 0, z))] })];
}

public sealed class PosInfo
{
    public List<Vector3> vector3s = [];
}
