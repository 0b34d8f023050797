namespace ZoDoziruZoveravi;

/// <summary>Links that hang from each other, and something heavy from the last one.</summary>
public sealed class Rope : Component
{
    /// <summary>Something still hangs from its end.</summary>
    public bool HangLastSegment = true;

    /// <summary>Holds what hangs.</summary>
    public Joint? Last;

    /// <summary>A ray went through that link.</summary>
    public void Cut(SceneObject link)
    {
        World.Sounds.Play("rope snap");
        World.Effects.Play("sparks", link.Transform.Position with { Z = -2 }, 0.6f);
        HangLastSegment = false;
        // The ray flies on through it.
        link.DestroyNow();
    }

    /// <summary>Lets go of what hangs from it.</summary>
    public void Free()
    {
        HangLastSegment = false;
        if (Last != null) Last.Destroy();
    }
}
