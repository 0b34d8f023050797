namespace Quib;

/// <summary>In what the games of the family differ beside their rules. A new game names itself and takes the defaults.</summary>
/// <param name="Game">As it stands in messages and saved keys.</param>
public sealed record QuibCopy(string Game)
{
    /// <summary>Managers may stand anywhere in the game's world, not only below its root.</summary>
    public bool SearchesWorld { get; init; }

    /// <summary>The start also registers managers that are switched off.</summary>
    public bool TakesInactive { get; init; }

    public bool ReportsMissingManagers { get; init; }

    /// <summary>While it waits for managers it writes a line each frame.</summary>
    public bool ReportsWaiting { get; init; } = true;

    /// <summary>The start passes over templates without an identifier.</summary>
    public bool SkipsUnmarked { get; init; }

    /// <summary>Given back what it never lent, the pool says so.</summary>
    public bool ReportsForeignObjects { get; init; }

    /// <summary>Whoever listens for an event twice is heard with the first function only.</summary>
    public bool HearsOnce { get; init; }

    public LanguageCodes Languages { get; init; } = new("CN", "EN", "EN", "EN");

    /// <summary>Texts can hold a comma, written as ^.</summary>
    public bool ReadsCarets { get; init; } = true;

    public string SoundPool { get; init; } = "PolySoundVfx";

    /// <summary>Sounds for a while that follow sooner are left out.</summary>
    public float SoundGap { get; init; }

    /// <summary>Only those sounds obey the gap that are not forced.</summary>
    public bool ForcesSounds { get; init; }

    /// <summary>A sound that loops ends by itself unless that was asked for.</summary>
    public bool LoopsOnlyOnDemand { get; init; }

    /// <summary>Seconds between two shakes of the device.</summary>
    public float HapticGap { get; init; }

    /// <summary>Tells the game its frame rate now and then, so that it can do without costly effects.</summary>
    public bool ReportsFrameRate { get; init; }

    /// <summary>What the tutorial says is a key of the game's texts.</summary>
    public bool TranslatesTutorial { get; init; }
}

/// <summary>What a game's table calls the languages of the device.</summary>
public sealed record LanguageCodes(string Chinese, string TraditionalChinese, string English, string Other)
{
    public string Of(string deviceLanguage) => deviceLanguage switch
    {
        "Chinese" or "ChineseSimplified" => Chinese,
        "ChineseTraditional" => TraditionalChinese,
        "English" => English,
        _ => Other,
    };
}
