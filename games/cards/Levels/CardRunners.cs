/*
 * Builds a figure that can run and throw, used both for the heroine and for the tied friends: a
 * body with a trigger, a figure with its clips, and a hidden card that PlayerController is given
 * as its pattern.
 */
using CardRun;

namespace Content.CardsGame;

/// <summary>Those who throw, and what they throw.</summary>
internal static class CardRunners
{
    public static Place Add(Place above, string name, string toy)
    {
        var runner = above.Group(name)
            .With<CapsuleCollider>(body =>
            {
                body.Radius = 0.42f;
                body.Height = 1.8f;
                body.Offset = new(0, 0.9f, 0);
                body.IsTrigger = true;
            });
        var figure = runner.Put($"close/{toy}").Knows("idle", "run", "fly", "sit", "cheer").Plays("idle");
        // The card holds two looks, one card in the middle or a pair 0.52 apart, and the pair
        // starts hidden.
        var card = runner.Group("Card").At(0.15f, 1.05f, 0.9f).Hidden().With<CardTrigger>().With<Body3D>(body => body.Kind = BodyKind.Kinematic);
        Card(card.Group("One"), 0);
        var two = card.Group("Two").Hidden();
        Card(two, -0.26f);
        Card(two, 0.26f);
        // Last, because it needs both the card and the figure.
        runner.With<PlayerController>(player => (player.card, player.Figure) = (card.Object, figure.Object.Transform));
        return runner;
    }

    private static void Card(Place above, float x) =>
        above.Put("toys/card").At(x, 0, 0).Sized(1.15f).Zone(new(0.4f, 0.5f, 0.4f));
}
