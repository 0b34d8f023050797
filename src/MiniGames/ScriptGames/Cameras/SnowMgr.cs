using Engine;

namespace VizezIdud;

public static class SnowMgr
{
    /// <summary>What every patch of snow is a copy of; the camera's template brings it.</summary>
    public static Material? snowMatSrc;
}
