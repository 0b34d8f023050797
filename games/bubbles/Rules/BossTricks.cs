/*
 * Plays the short show a boss gives when the duel begins: movement, sounds, effects and a tint
 * over the water. The caller makes one object from the boss and his water, then waits on Play,
 * which remembers where he is, runs the chosen trick and goes through one shared ending. The
 * layers' colours are read when the object is made, so it must be made while the water still has
 * its usual light.
 */
using System.Collections;

namespace DiviveZeri.ZoraZav.Bubble;

/// <summary>What a boss does when he has noticed the player.</summary>
public enum BossTrick
{
    /// <summary>Three bites into the water, each nearer.</summary>
    Snap,

    /// <summary>Blows himself up, and it was only air.</summary>
    Puff,

    /// <summary>Lay in the sand all the time.</summary>
    Rise,

    /// <summary>Makes the water black.</summary>
    Ink,

    /// <summary>Puts out all light but his own.</summary>
    Glow,

    /// <summary>A somersault.</summary>
    Roll,
}

/// <summary>Shows a boss's trick while the camera looks at him. Nothing of it changes who eats whom.</summary>
internal sealed class BossTricks(BaseFish boss, SceneObject water)
{
    private const float First = 0.3f, RollSeconds = 0.8f;

    private static readonly Color Black = Color.Rgb(0x3A3560), Night = Color.Rgb(0x4A4A86);

    /// <summary>
    /// These starting colours are what Shade reckons from and what it gives back at the end.
    /// </summary>
    private readonly (SpriteRenderer Layer, Color Light)[] layers = [.. water.GetAllBelow<SpriteRenderer>().Select(layer => (layer, layer.Color))];

    /// <summary>
    /// The tricks move, scale and spin this transform, while effects are placed from
    /// boss.Transform.
    /// </summary>
    private Transform Look => boss._skeletonAnim!.Transform;

    private World World => boss.World;

    public IEnumerator Play(BossTrick trick)
    {
        var place = Look.LocalPosition;
        var size = Look.LocalScale;
        boss.Object.Feel(Mood.Grim);
        // He is put 9 lower before the first wait, so that he is already down when the trick
        // begins.
        if (trick == BossTrick.Rise) Look.LocalPosition = place - new Vector3(0, 9, 0);
        yield return Wait.Seconds(First);
        switch (trick)
        {
            case BossTrick.Snap:
                for (var i = 0; i < 3; i++)
                {
                    boss._skeletonAnim!.Open = true;
                    // The goals are 0.45, 0.9 and 1.35 from the remembered place, not from the
                    // last bite, so small errors don't add up.
                    Look.LocalMoveTo(place + new Vector3(0.45f * (i + 1), 0, 0), 0.16f).Ease(Ease.QuadOut);
                    yield return Wait.Seconds(0.2f);
                    boss._skeletonAnim.Open = false;
                    World.Sounds.Play("bite");
                    Play("bubbles", 1.6f);
                    yield return Wait.Seconds(0.16f);
                }

                break;
            case BossTrick.Puff:
                World.Sounds.Play("inflate");
                Look.ScaleTo(size * 1.7f, 0.7f).Ease(Ease.SineInOut);
                // Growing takes 0.7, so he stays big for another 0.25 before the air goes out.
                yield return Wait.Seconds(0.95f);
                World.Sounds.Play("burp");
                Play("burp", 1.4f);
                boss.Object.Feel(Mood.Surprised);
                Look.ScaleTo(size, 0.3f).Ease(Ease.BackOut);
                break;
            case BossTrick.Rise:
                World.Sounds.Play("whale");
                Look.LocalMoveTo(place, 0.8f).Ease(Ease.BackOut);
                yield return Wait.Seconds(0.5f);
                Play("dust", 0);
                Play("burp", 0);
                break;
            case BossTrick.Ink:
                Shade(Black, 0.5f);
                for (var i = 0; i < 3; i++)
                {
                    World.Sounds.Play("bubble shot");
                    Play("ink", 1.2f + 1.3f * i);
                    Look.PunchScale(size * -0.2f, 0.25f, 2);
                    yield return Wait.Seconds(0.28f);
                }

                break;
            case BossTrick.Glow:
                Shade(Night, 0.3f);
                World.Sounds.Play("switch off");
                yield return Wait.Seconds(0.6f);
                World.Sounds.Play("magic");
                Play("shine", 1.2f);
                Look.PunchScale(size * 0.3f, 0.6f, 3);
                break;
            default:
                World.Sounds.Play("fish dash");
                Play("bubbles", 0);
                Look.SpinBy(new(0, 0, 360), RollSeconds);
                // The wait is as long as the turn, so the roar comes only after the full circle.
                yield return Wait.Seconds(RollSeconds);
                break;
        }

        yield return Wait.Seconds(0.5f);
        World.Sounds.Play("roar", 0.6f);
        // Snap ends 1.35 away from the start and needs this way back. The routine ends here while
        // this move and the light still run on.
        Look.LocalMoveTo(place, 0.3f);
        Shade(null, 1.2f);
    }

    private void Play(string effect, float ahead) =>
        World.Effects.Play(effect, boss.Transform.Position + new Vector3(-ahead, 0, -3), effect == "ink" ? 1.7f : 1);

    private void Shade(Color? shade, float seconds)
    {
        // Shades multiply the stored light, not the present one, so a second shade doesn't darken
        // the first; null brings the stored light back.
        foreach (var (layer, light) in layers) layer.ColorTo(shade is { } dark ? light * dark : light, seconds);
    }
}
