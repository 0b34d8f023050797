using zezoraridadadude.Script.GameCore.Level;

namespace zezoraridadadude.look;

/// <summary>Where a level lies.</summary>
public enum Land
{
    Volcanoes,
    Fjord,
    River,
}

/// <summary>Some levels in a row: where they lie, and the light there.</summary>
[Stored]
public record struct Journey(Land Land, Surroundings Air);

/// <summary>Belongs to one land, and is not there in any other. So each piece of track fits everywhere.</summary>
public sealed class LandPart : Component
{
    public Land Land;

    protected override void OnCreate()
    {
        if (RunLevel.Instance!.Land == Land) return;
        Object.SetActive(false);
        Object.Destroy();
    }
}
