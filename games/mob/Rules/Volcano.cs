/*
 * Fires a short series of salvos from the crater once Erupt is called. Erupt sets the count and
 * starts a repeating call, and Spit throws the balls through Tossed until the count runs out and
 * it cancels the repetition.
 */
using zezoraridadadude.Script.GameCore.Level;

namespace zezoraridadadude.look;

/// <summary>Far behind the towers. It has waited for them to fall just as we have.</summary>
public sealed class Volcano : Component
{
    private const int Salvoes = 7, Balls = 3;
    private const float Rest = 0.16f;

    /// <summary>What it spits.</summary>
    public SceneObject Ball = null!;

    private int left;

    public void Erupt()
    {
        left = Salvoes;
        World.Sounds.Play("explosion 3", 0.7f);
        CallLater(Spit, 0, Rest);
    }

    private void Spit()
    {
        // Tested before it is lowered: calls 1 to 7 spit, and the eighth finds 0 and stops.
        if (left-- <= 0)
        {
            CancelCalls();
            return;
        }

        var (dice, crater) = (World.Dice, Transform.Position);
        for (var i = 0; i < Balls; i++)
        {
            var ball = World.Instantiate(Ball, crater, Quaternion.Identity, RunLevel.Instance!.LevelRoot);
            ball.SetActive(true);
            ball.Transform.LocalScale = new(dice.Range(0.8f, 1.7f));
            Tossed.Throw(ball.Transform, new(dice.Range(-17f, 17), dice.Range(22f, 34), -6), default);
        }

        World.Effects.Play("stars", crater + new Vector3(dice.Range(-5f, 5), 5, 0), 9);
        // True with 6, 3 and 0 left, so at the first, fourth and seventh salvo.
        if (left % 3 == 0) World.Effects.Play("confetti", crater - new Vector3(0, 4, 50), 4);
    }
}
