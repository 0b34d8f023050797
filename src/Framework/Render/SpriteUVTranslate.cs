namespace Render;

/// <summary>Tells the shader of a sprite which part of the texture is its own, so that it can move the picture inside of it.</summary>
public class SpriteUVTranslate : Component
{
    public SpriteRenderer? m_SpriteRenderer;
    public string m_PropertyName = "_Rect";

    public void SetData()
    {
        if (m_SpriteRenderer == null || m_SpriteRenderer.Sprite is not { IsDestroyed: false } sprite) return;
        var area = sprite.Uv;
        m_SpriteRenderer.Values.Set(m_PropertyName, new Vector4(area.X, area.Y, area.Width, area.Height));
    }

    protected override void OnStart()
    {
        if (m_SpriteRenderer == null) m_SpriteRenderer = Object.Get<SpriteRenderer>();
        SetData();
    }
}
