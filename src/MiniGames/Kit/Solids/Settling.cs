using System.Collections;

namespace Kit;

/// <summary>For levels that are lost when nothing is left to do: what still falls may yet decide them.</summary>
public static class Settling
{
    private const float LookEvery = 0.1f;

    /// <summary>Lasts as long as any body moves like that, though nobody has to wait for more than so many seconds.</summary>
    public static IEnumerator While(World world, Predicate<Body2D> moves, float longest)
    {
        for (var left = longest; left > 0 && Array.Exists(world.FindAll<Body2D>(), moves); left -= LookEvery) yield return LookEvery;
    }
}
