namespace DiviveZeri.JaroGridWorm;

/// <summary>Looks otherwise for each of those who crawl here.</summary>
public abstract class Likeable : GridMono
{
    private bool isShown;

    public void SyncSprite(SceneObject picture)
    {
        if (isShown) return;
        isShown = true;
        // Toys look along z, and the player is on the other side.
        World.Instantiate(picture, rotator).Transform.LocalEuler = new(0, 180, 0);
    }
}

/// <summary>Makes the worm longer.</summary>
public sealed class Food : Likeable;

/// <summary>Touching it is the end.</summary>
public abstract class Hazard : GridMono
{
    protected override bool IsFixed => true;
}

/// <summary>Thorns. A box that falls on them covers them.</summary>
public sealed class Dici : Hazard;

/// <summary>A gear that bites.</summary>
public sealed class Chilun : Hazard
{
    private const float DegreesPerSecond = 90;

    protected override void OnUpdate()
    {
        if (rotator != null) rotator.Rotate(Vector3.UnitZ, DegreesPerSecond * Clock.Delta);
    }
}

/// <summary>The way home.</summary>
public sealed class WinPort : Likeable
{
    protected override bool IsFixed => true;
}

/// <summary>Earth. Where it goes on there is no edge.</summary>
public sealed class Wall : GridMono
{
    /// <summary>Down, left, up, right: shown where there is no more earth beside it.</summary>
    public SceneObject?[] edges = [];

    protected override bool IsFixed => true;

    public void UpdateNearbyState()
    {
        for (var side = 0; side < edges.Length; side++)
            if (edges[side] is var edge && edge != null) edge.SetActive(gridMgr.At(gridIndex + Cell.Sides[side]) is not Wall);
    }
}
