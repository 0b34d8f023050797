namespace Engine;

/// <summary>
/// Where a world is heard from. Every sound is equally loud everywhere, and the program always listens:
/// a game that switches its own listener off does not fall silent.
/// </summary>
public sealed class SoundListener : Component;
