/*
 * Builds functions from progress, 0 to 1, to an offset that a tween adds to its resting value.
 */
namespace Engine;

/// <summary>Offsets that begin and end at nothing.</summary>
internal static class Swings
{
    public static Func<float, Vector3> Shake(Dice dice, Vector3 strength, int vibrations, float randomness, bool fades)
    {
        // The first and last corner stay zero, so the shake starts and ends at rest: 10 vibrations
        // make 11 corners, 9 of them random.
        var corners = new Vector3[Math.Max(vibrations, 1) + 1];
        var way = dice.OnSphere();
        for (var i = 1; i < corners.Length - 1; i++)
        {
            way = Vector3.Normalize(Vector3.Lerp(-way, dice.OnSphere(), randomness * 0.999f));
            // With 11 corners the fade runs from 1 at the first random corner to 0.2 at the ninth.
            corners[i] = way * strength * (fades ? 1 - (i - 1f) / (corners.Length - 1) : 1);
        }

        return p =>
        {
            var place = Math.Clamp(p, 0, 1) * (corners.Length - 1);
            // At p = 1 place is the last index; the limit keeps corner + 1 inside the array.
            var corner = Math.Min((int)place, corners.Length - 2);
            return Vector3.Lerp(corners[corner], corners[corner + 1], place - corner);
        };
    }

    public static Func<float, Vector3> Punch(Vector3 by, int vibrations, float spring) => p =>
    {
        var swing = MathF.Sin(p * MathF.PI * vibrations) * (1 - p);
        return by * (swing < 0 ? swing * spring : swing);
    };
}
