namespace ZedovaVuvavuMiniGame;

// A level as its file has it: each field is a key.

public sealed class Level
{
    public List<LevelRope> _levelRope = [];

    /// <summary>Those that count, from the first on.</summary>
    public int _numberOfRope;

    public int _numberOfPlugPlace;
    public List<LevelPlugPlace> _levelPlugPlace = [];
    public int _numberOfSteps = 5;
    public LevelHanger? _levelHanger;
    public LevelLock? _levelLock;

    /// <summary>Why it can't be built; null when it can.</summary>
    public string? FindFault(int colors, int hangers)
    {
        if (_levelRope is null || _levelPlugPlace is null) return "lists are missing";
        if (_numberOfRope is < 0 or > GameConfig.MostRopes || _numberOfRope > _levelRope.Count) return "there are not so many ropes";
        if (_numberOfPlugPlace is < 0 or > GameConfig.MostPlugPlaces || _numberOfPlugPlace > _levelPlugPlace.Count) return "there are not so many plug places";
        var ropes = _levelRope.Take(_numberOfRope).ToList();
        var places = _levelPlugPlace.Take(_numberOfPlugPlace).ToList();
        if (ropes.Exists(rope => rope is null) || places.Exists(place => place is null)) return "something in a list is missing";
        if (!AreDistinct(ropes.Select(rope => rope.ID), GameConfig.MostRopes)) return "ropes have the wrong numbers";
        if (!AreDistinct(places.Select(place => place.ID), GameConfig.MostPlugPlaces)) return "plug places have the wrong numbers";
        if (!AreDistinct(ropes.Select(rope => rope.pluggerID), GameConfig.MostPlugPlaces)
            || !ropes.TrueForAll(rope => places.Exists(place => place.ID == rope.pluggerID)))
            return "a rope has no place of its own";
        if (ropes.Select(rope => rope.colorID).Concat(places.Select(place => place.colorID)).Any(color => color < 0 || color >= colors))
            return "there is no such colour";
        return _levelHanger is { } hanger && (hanger.ID < 0 || hanger.ID >= hangers) ? "there is no such hanger" : null;
    }

    private static bool AreDistinct(IEnumerable<int> numbers, int most)
    {
        var known = new HashSet<int>();
        return numbers.All(number => number >= 0 && number < most && known.Add(number));
    }
}

public sealed class LevelRope
{
    public int ID;
    public ActorState actorState = new();
    public int colorID;

    /// <summary>The plug place that it is in.</summary>
    public int pluggerID;

    public RopeLock? ropeLock;

    /// <summary>Moves until its bomb goes off; below 1 there is none.</summary>
    public int explosionCountdown = -1;

    public Vector3 pos;

    public LevelRope() { }

    public LevelRope(int ID, ActorState actorState, int colorID, int pluggerID, RopeLock? ropeLock, int explosionCountdown, Vector3 pos) =>
        (this.ID, this.actorState, this.colorID, this.pluggerID, this.ropeLock, this.explosionCountdown, this.pos) =
        (ID, actorState, colorID, pluggerID, ropeLock, explosionCountdown, pos);
}

public sealed class LevelPlugPlace
{
    public int colorID;
    public int ID;
    public Vector3 pos;
}

public sealed class LevelHanger
{
    public int ID;
    public Vector3 pos;
}

public sealed class LevelLock
{
    /// <summary>The rope that has the key.</summary>
    public int ID;

    /// <summary>All 0 for no padlock.</summary>
    public Vector3 pos;
}

/// <summary>Where each particle of a rope is, and how fast.</summary>
public sealed class ActorState
{
    public List<Vector3> positions = [];
    public List<Vector3> velocities = [];

    /// <summary>For ropes whose particles have one; ours have none.</summary>
    public List<Quaternion> orientations = [];

    /// <inheritdoc cref="orientations"/>
    public List<Vector3> angularVelocities = [];
}

public sealed class RopeLock
{
    public bool isLocking;

    /// <summary>The ropes that its key unlocks. Who unlocks any has the key.</summary>
    public List<int>? indexs;

    public RopeLock() { }

    public RopeLock(bool isLocking, List<int>? indexs) => (this.isLocking, this.indexs) = (isLocking, indexs);
}
