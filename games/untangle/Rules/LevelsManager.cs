using System.Runtime.InteropServices;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace ZedovaVuvavuMiniGame;

/// <summary>Builds levels from their files, and writes what stands in the editor as one.</summary>
public sealed class LevelsManager : QuessaSingleton<LevelsManager>
{
    private const string Levels = ZedovaVuvavuEnter.Folder + "art/levels/level";

    private static readonly JsonSerializerOptions Style = new(JsonStyle.Fields) { Converters = { new Vectors() } };

    public static string _levelExtension => ".json";

    /// <summary>Levels that were made on this device.</summary>
    public static string _saveLevelDirectory => Path.Combine(World.Current.Device.Folders.Persistent, "DiviveZeri/ZedovaVuvavu/Game/Art/Levels/");

    /// <summary>How many levels were asked for: only the last one counts.</summary>
    private int asked;

    /// <summary>The present level was made on this device.</summary>
    public bool IsOwn { get; private set; }

    private static ZedovaVuvavuGame Game => ZedovaVuvavuGame.instance!;

    /// <summary>One that was made here, or else that of the host, who may have gained levels since then.</summary>
    public void LoadLevel(int level)
    {
        var path = $"{Levels}{level}{_levelExtension}";
        Log.Info("LoadSaveLevel: " + path);
        var mine = ++asked;
        var own = level < MenuEditor.instance!.firstOwnLevel ? new() : LoadSaveLevel(level);
        IsOwn = own._numberOfRope > 0;
        if (IsOwn) Build(own);
        else ZedovaVuvavuEnter.Instance.Session.Load(path, asset =>
        {
            if (mine != asked) return;
            // Whoever makes levels begins a new one with an empty yard. The host would wait for its end for ever.
            if (asset == null && level == ZedovaVuvavuEnter.Instance.levelId) ZedovaVuvavuEnter.Instance.Close();
            else Build(Read(asset is TextAsset file ? file.Text : null));
        });
    }

    /// <summary>A level that was made on this device; an empty one when there is none.</summary>
    public Level LoadSaveLevel(int level) => SaveFile.Read(FileOf(level), file => Read(new TextAsset(file).Text)) ?? new();

    public static string Write(Level level) => JsonSerializer.Serialize(level, Style);

    /// <summary>Writes the ropes, places and locks in sight as a level.</summary>
    /// <returns>Whether the disk has it.</returns>
    public bool SaveCurMeshState(int level, int numberOfSteps)
    {
        var ropes = ZedovaVuvavuGame.ropeManager.ropes;
        var places = ZedovaVuvavuGame.plugPlacesManager.plugPlaces;
        var hanger = ZedovaVuvavuGame.hangerManager._curHanger;
        var locker = ZedovaVuvavuGame.lockManager._curLocker;
        var made = new Level { _numberOfRope = ropes.Count, _numberOfPlugPlace = places.Count, _numberOfSteps = numberOfSteps };
        if (hanger != null) made._levelHanger = new() { ID = hanger.ID, pos = hanger.Transform.LocalPosition };
        if (locker != null) made._levelLock = new() { ID = locker.ID, pos = locker.Transform.LocalPosition };
        made._levelRope.AddRange(ropes.Values.Select(StateOf));
        made._levelPlugPlace.AddRange(places.Values.Select(place =>
            new LevelPlugPlace { ID = place.ID, colorID = place.colorID, pos = place.Transform.LocalPosition }));
        var file = FileOf(level);
        if (!SaveFile.Write(file, System.Text.Encoding.UTF8.GetBytes(Write(made)))) return false;
        Log.Info(file);
        return true;
    }

    /// <summary>A rope as it is at this moment.</summary>
    public static LevelRope StateOf(Rope rope) =>
        new(rope.ID, SaveActorState(rope.simulatedRope), rope.colorID, rope.curPlugPlace!.ID, rope.ropeLock, rope.ExplosionCountdownCurrent,
            rope.Transform.LocalPosition);

    public static ActorState SaveActorState(ParticleRope actor) => new() { positions = [.. actor.Positions], velocities = [.. actor.Velocities] };

    /// <summary>A state of too few particles leaves the rope as it hangs.</summary>
    public static void LoadActorState(ParticleRope actor, ActorState actorState)
    {
        if (actorState?.positions?.Count >= actor.Positions.Length && actorState.velocities?.Count >= actor.Positions.Length)
            actor.Restore(CollectionsMarshal.AsSpan(actorState.positions), CollectionsMarshal.AsSpan(actorState.velocities));
    }

    public void LoadHanger(Level level)
    {
        if (level._levelHanger is { } hanger) ZedovaVuvavuGame.hangerManager.InstantiateNewHanger(hanger.ID, hanger.pos);
    }

    public void LoadPlugPlaces(Level level)
    {
        foreach (var place in level._levelPlugPlace.Take(level._numberOfPlugPlace))
            ZedovaVuvavuGame.plugPlacesManager.InstantiateNewPlugPlace(place.ID, place.colorID, place.pos);
    }

    public void LoadRopes(Level level)
    {
        Game._numberOfRope = level._numberOfRope;
        var made = new List<(Rope? Rope, ActorState State)>();
        foreach (var rope in level._levelRope.Take(level._numberOfRope))
        {
            var place = ZedovaVuvavuGame.plugPlacesManager.GetPlugPlaceByID(rope.pluggerID)!;
            made.Add((ZedovaVuvavuGame.ropeManager.InstantiateNewRope(rope.ID, rope.actorState, rope.colorID, rope.ropeLock, rope.explosionCountdown, place,
                rope.pos), rope.actorState));
        }

        // Each new rope moves the others aside, so their particles come last.
        foreach (var (rope, state) in made)
            if (rope != null) LoadActorState(rope.simulatedRope, state);
    }

    public void LoadLock(Level level)
    {
        if (level._levelLock is { } locker) ZedovaVuvavuGame.lockManager.InstantiateNewLocker(locker.ID, locker.pos);
    }

    private static string FileOf(int level) => $"{_saveLevelDirectory}Level{level}{_levelExtension}";

    /// <summary>Empty for what is not a level: then there is nothing to play.</summary>
    private static Level Read(string? text)
    {
        if (string.IsNullOrEmpty(text))
        {
            Log.Info("no levelSaveJson:");
            return new();
        }

        try
        {
            var level = JsonSerializer.Deserialize<Level>(text, Style) ?? new();
            if (level.FindFault(ZedovaVuvavuGame.ropeManager._materialRopeColors.Length, ZedovaVuvavuGame.hangerManager._hangerPref.Count) is not { } fault)
                return level;
            Log.Error($"A level of ropes can't be built: {fault}.");
        }
        catch (JsonException error)
        {
            Log.Error($"A level of ropes can't be read: {error.Message}");
        }

        return new();
    }

    private void Build(Level level)
    {
        Game.ResetAllScene();
        LoadHanger(level);
        LoadPlugPlaces(level);
        LoadRopes(level);
        LoadLock(level);
        BrenloGameUtilities.NumberOfStepsCurrent = level._numberOfSteps;
        foreach (var scenery in Object.Root.GetAllBelow<ILevelScenery>(true)) scenery.Show(level, Game._levelCurrent);
        ZedovaVuvavuEnter.Instance.SetStatePlaying();
    }

    /// <summary>As objects with the keys x, y and z.</summary>
    private sealed class Vectors : JsonConverter<Vector3>
    {
        public override Vector3 Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            using var found = JsonDocument.ParseValue(ref reader);
            return new(Part("x"), Part("y"), Part("z"));

            float Part(string key) => found.RootElement.TryGetProperty(key, out var value) && value.TryGetSingle(out var number) ? number : 0;
        }

        public override void Write(Utf8JsonWriter writer, Vector3 value, JsonSerializerOptions options)
        {
            writer.WriteStartObject();
            writer.WriteNumber("x", value.X);
            writer.WriteNumber("y", value.Y);
            writer.WriteNumber("z", value.Z);
            writer.WriteEndObject();
        }
    }
}

/// <summary>What looks different from level to level.</summary>
public interface ILevelScenery
{
    void Show(Level level, int number);
}
