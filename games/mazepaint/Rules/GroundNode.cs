/*
 * Keeps whether a tile is painted and shows it. The player's collider enters, Trigger paints with
 * the ball's colour, and the first paint also sounds through the player's Look and makes the tile
 * pop. GameReset undoes this with BaseColor, which must have been set before. A tile that is
 * destroyed takes itself off the game's list, so the check for a finished maze doesn't wait for
 * it.
 */
namespace DiviveZeri.Doderezorar;

/// <summary>A tile. It takes the colour of the ball that rolls over it.</summary>
public sealed class GroundNode : Component, ITriggerHooks
{
    /// <summary>Painted, it leaves no gaps between itself and the next one.</summary>
    private const float Spread = 1.08f, SpreadTime = 0.16f;

    private MeshRenderer? m_MRenderer;
    private BoxCollider? m_BCollider;

    public MeshRenderer MRenderer => m_MRenderer == null ? m_MRenderer = Get<MeshRenderer>()! : m_MRenderer;

    public BoxCollider BCollider => m_BCollider == null ? m_BCollider = Get<BoxCollider>()! : m_BCollider;

    /// <summary>Its colour without paint.</summary>
    [field: Stored]
    public Color BaseColor { get; set; } = Color.White;

    /// <summary>Painted.</summary>
    public bool IsTrigged { get; private set; }

    public Color NodeColor
    {
        // Until a colour has been set on this renderer, the one of its material counts.
        get => MRenderer.Values.Get("_Color", MRenderer.Material!.Color);
        set => MRenderer.Values.Set("_Color", value);
    }

    public void Trigger(Color color)
    {
        var isFresh = !IsTrigged;
        NodeColor = color;
        IsTrigged = true;
        // A second pass still changes the colour, but makes no sound and no pop.
        if (!isFresh) return;
        if (DoderezorarGame.Instance is var game && game != null && game.m_Player.Look != null) game.m_Player.Look.Cover();
        // Shrinks at once to 0.8, so that it can spring up to 1.08.
        Transform.LocalScale = new(0.8f);
        Transform.ScaleTo(Spread, SpreadTime).Ease(Ease.BackOut);
    }

    public void GameReset()
    {
        // Comes first, or a pop still running would go on changing the scale.
        Transform.KillTweens();
        Transform.LocalScale = Vector3.One;
        NodeColor = BaseColor;
        IsTrigged = false;
    }

    protected override void OnCreate()
    {
        // A collider as large as the cell lets the editor's ray and overlap checks find the tile
        // anywhere in it.
        if (MapEditor.InEditor)
        {
            BCollider.Offset = default;
            BCollider.Size = Vector3.One;
        }
    }

    protected override void OnDestroy()
    {
        if (DoderezorarGame.Instance is { IsDestroyed: false } game) game.Forget(this);
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer == GameLayers.Player && other.Object.Get<Player>() is { } ball) Trigger(ball.PlayerColor);
    }
}
