using Zuz.Battle;

/// <summary>Lets a clip fade a battle card: it moves <see cref="alpha"/>, which the card gets in each frame.</summary>
[NotPatchable]
public class AniAlpha : Component
{
    private const int AllLayers = -1;

    public float alpha = 1;
    public Card? card;

    protected override void OnUpdate()
    {
        if (card != null) card.SetSpriteAlpha(alpha, AllLayers);
    }
}
