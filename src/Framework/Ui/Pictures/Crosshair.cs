namespace Zuz.UI;

/// <summary>
/// A point to aim with, and pieces round it that stand farther off the less sure the shot is. Each shot drives them apart.
/// </summary>
[Requires(typeof(Rectangle))]
public class Crosshair : Component
{
    /// <summary>The one that was made last.</summary>
    public static Crosshair? Instance;

    public Image? middleImage;

    /// <summary>The fastest recovery from shots.</summary>
    public float maxSpace = 50;
    public Vector2 pivot = new(0.5f, 0);
    public float spaceMultiplierPerShot = 0.2f;
    public float spaceDecreaseSpeedMultiplier = 0.3f;
    public float fadeInSpeed = 0.5f;
    public float fadeOutSpeed = 0.5f;
    public float maxFadeInAlpha = 1;

    // Kept for layouts.
    public float crosshairScaleWidth = 15;
    public float crosshairScaleHeight = 4;

    /// <summary>How far the pieces stand from the middle at rest.</summary>
    public float crosshairStartSpace = 5;

    /// <summary>Screen units a degree of the view.</summary>
    public float immutedSpaceMultiplier = 1;

    /// <summary>Without it nothing is seen.</summary>
    public Sprite? m_CrosshairSprite;
    public float m_AlphaTarget;
    public float m_Alpha;
    public bool m_bEnabled;

    public List<Image> images = [];
    public int m_CrosshairCount = 4;

    /// <summary>What recent shots have added.</summary>
    public float m_AdditionalFireSpace;

    /// <summary>How unsure the weapon is, in degrees; the pieces follow it.</summary>
    public float m_ImmutedSpread = 0.5f;
    public float m_NowSpead;
    public float m_GunRecoverSpeed = 0.5f;
    public float targetCrosshairStartSpace;

    /// <summary>The first piece lies across.</summary>
    public bool isPistol;
    public float crossHairChangeRate = 10;

    private bool hasBegun;

    public void Show()
    {
        Begin();
        (m_bEnabled, m_AlphaTarget) = (true, 1);
    }

    public void Hide()
    {
        m_bEnabled = false;
        m_AdditionalFireSpace = 0;
        m_AlphaTarget = 0;
    }

    public void OnWeaponAim()
    {
        m_AdditionalFireSpace = 0;
        Show();
    }

    public void OnWeaponFire() => m_AdditionalFireSpace = m_CrosshairCount > 1 ? m_AdditionalFireSpace + spaceMultiplierPerShot / 2 : 0;

    public void SpreadChange(float spread) => m_ImmutedSpread = spread;

    public void CreateImgs()
    {
        if (m_CrosshairSprite == null) return;
        Begin();
        for (var i = 0; i < m_CrosshairCount; i++)
        {
            var piece = World.Create<Image>($"Crosshair:{i}", Transform);
            piece.Sprite = m_CrosshairSprite;
            piece.CatchesPointer = false;
            images.Add(piece);
            piece.Transform.LocalPosition = Vector3.Zero;
            SetPivot(piece.Object, i, isPistol);
            piece.Transform.LocalScale = Vector3.One;
            SetPosOfImg(piece.Transform, i);
            piece.SetNativeSize();
        }

        if (middleImage == null) return;
        middleImage.SetNativeSize();
        middleImage.Object.SetActive(true);
    }

    public void DestroyImgs()
    {
        foreach (var piece in images) piece.Object.Destroy();
        images.Clear();
        if (middleImage != null) middleImage.Object.SetActive(false);
    }

    public void SetAlphaColor(float alpha)
    {
        foreach (var piece in images) piece.Opacity = alpha;
        if (middleImage != null) middleImage.Opacity = alpha;
    }

    public void SetPosOfAllImages()
    {
        for (var i = 0; i < Math.Min(m_CrosshairCount, images.Count); i++) SetPosOfImg(images[i].Transform, i);
    }

    public void SetPosOfImg(Transform piece, int i)
    {
        var angle = i * 360 / Math.Max(1, m_CrosshairCount) + 90;
        piece.LocalRotation = Rotation.About(Vector3.UnitZ, angle + (isPistol && i == 0 ? 90 : 0));
        var way = Transform.DirectionToWorld(Vector3.Transform(Vector3.UnitY, Rotation.About(Vector3.UnitZ, angle)));
        var space = m_AdditionalFireSpace + crosshairStartSpace + m_NowSpead * immutedSpaceMultiplier;
        // That is in points of the screen; a canvas that a camera sees is much smaller.
        if (Object.GetAbove<Canvas>(true) is { Root: var root }) space *= root.Transform.WorldScale.X / root.ScaleFactor;
        piece.Position = Transform.Position + way * space;
    }

    public void SetPivot(SceneObject piece, int i, bool isPistol)
    {
        if (piece.Transform is Rectangle place) place.Pivot = !isPistol ? pivot : i == 0 ? new(0, 0.5f) : new(0.5f, 0);
    }

    protected override void OnCreate()
    {
        Instance = this;
        Begin();
        if (m_CrosshairCount <= 1) m_AdditionalFireSpace = 0;
        m_Alpha = 0;
        targetCrosshairStartSpace = crosshairStartSpace;
        SetAlphaColor(0);
    }

    protected override void OnUpdate()
    {
        if (World.MainCamera is { FieldOfView: > 0 } camera) immutedSpaceMultiplier = World.Device.ScreenSize.Y / camera.FieldOfView;
        if (m_CrosshairSprite == null || !m_bEnabled)
        {
            SetAlphaColor(0);
            return;
        }

        if (m_Alpha < 0.01f && m_AlphaTarget == 0)
        {
            m_bEnabled = false;
            return;
        }

        var time = Clock.Delta;
        m_NowSpead = Maths.Blend(m_NowSpead, m_ImmutedSpread, crossHairChangeRate * time);
        m_Alpha = Maths.Blend(m_Alpha, m_AlphaTarget, (m_AlphaTarget > 0.5f ? fadeInSpeed : fadeOutSpeed) * time);
        m_AdditionalFireSpace =
            Maths.Blend(m_AdditionalFireSpace, 0, time * MathF.Min(m_GunRecoverSpeed * spaceDecreaseSpeedMultiplier, maxSpace));
        SetAlphaColor(m_Alpha > maxFadeInAlpha ? maxFadeInAlpha : m_Alpha > 0.99f ? 1 : m_Alpha);
        SetPosOfAllImages();
    }

    /// <summary>Once, hidden and without pieces: a copy of one that is in use has those, too. Scripts also show what has not been seen yet.</summary>
    private void Begin()
    {
        if (hasBegun) return;
        hasBegun = true;
        foreach (var piece in images) piece.Object.Destroy();
        images.Clear();
        m_bEnabled = false;
    }
}
