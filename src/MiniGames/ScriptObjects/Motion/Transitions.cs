using Quib;

namespace DiviveZeri.lib_Ordwin.Helper;

/// <summary>A motion, and where the figure stands meanwhile.</summary>
[Stored]
public sealed class ClipWithRootMotion
{
    public Clip? clip;
    public Vector3 localPosition;
    public Vector3 localEulerAngles;
}

/// <summary>Motions by names, for the script of the object.</summary>
public class QuibClipTransition : Component
{
    public UDictionary<string, ClipWithRootMotion> clipDict = [];

    public ClipWithRootMotion? GetByName(string clipName) => clipDict.GetValueOrDefault(clipName);
}

/// <summary>One motion of any kind.</summary>
public class QuibITransition : Component
{
    public Asset? transition;
}

public class QuibListRefer : Component
{
    public List<EngineObject?> refers = [];
}
