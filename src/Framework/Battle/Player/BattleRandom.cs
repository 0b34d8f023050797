using Zuz.Common;

namespace Zuz.Battle;

/// <summary>The dice of one battle: the same seed throws the same numbers, and a replay throws them again.</summary>
public class BattleRandom
{
    public RandomCore core = new(0);
    public RandomCore.State state;

    public BattleRandom(int seed) => Initialize(seed);

    public void Initialize(int seed) => core.SetSeed((uint)seed);

    public void SavePlayState() => state = core.state;

    public void LoadPlayState() => core.state = state;

    /// <param name="max">Never thrown itself, unless it is all there is.</param>
    public int Range(int min, int max) => Common.Random.RangedRandom(core, min, max);

    public float Range(float min, float max) => Common.Random.RangedRandom(core, min, max);

    /// <summary>For patches.</summary>
    public void Dispose() { }
}
