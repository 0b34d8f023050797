namespace SheepHoming;

/// <summary>What happens in a level: "LevelStart" when the rope lies, "Succeed" and "Failed" at its end, "LevelEnd" when it is gone.</summary>
public sealed class EventManager : GameEvents;
