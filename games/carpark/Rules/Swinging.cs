using System.Collections;

namespace Curbline;

using Curbline.Gourdle;

/// <summary>How cars and obstacles swing when something drives into them.</summary>
internal static class Swinging
{
    /// <param name="yaw">How the whole thing is turned.</param>
    /// <param name="turn">What that adds up to for the part that swings.</param>
    /// <param name="direction">Of the car that came.</param>
    /// <param name="rest">The angles between two swings.</param>
    public static IEnumerator Run(Transform part, float yaw, float turn, Vector3 direction, Vector3 rest)
    {
        var isAcross = (int)MathF.Round(yaw) % 180 != 0;
        var push = new Vector3(direction.Z * (isAcross ? 1 : -1), 0, direction.X * (isAcross ? -1 : 1));
        var way = Vector3.Transform(push, Rotation.FromEuler(0, turn, 0));
        var from = part.LocalEuler;
        foreach (var stage in GameController.GameConfigurations.collisionData)
        {
            var to = way * stage.Offset + rest;
            for (var time = 0f; time < stage.Duration; time += part.Clock.Delta)
            {
                part.LocalEuler = Vector3.Lerp(from, to, Ease.Interpolate(time / stage.Duration, stage.EaseFunction));
                yield return null;
            }

            from = to;
        }
    }
}
