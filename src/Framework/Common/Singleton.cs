/// <summary>The same instance, for those who look for it under no namespace.</summary>
[NotPatchable]
public class Singleton<T> : Zuz.Base.Singleton<T> where T : class, new();
