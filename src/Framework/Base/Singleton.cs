namespace Zuz.Base;

/// <summary>Makes the one instance of a class when it is first asked for. Game thread only.</summary>
[NotPatchable]
public class Singleton<T> where T : class, new()
{
    public static T? _instance;

    public static T Instance => _instance ??= new();
}
