/*
 * Turns the arguments of the command line into one set of settings that only Read can change. Read
 * goes through them once from left to right, and its local functions take the value behind an
 * option by moving the shared index. Settings that depend on others are worked out after the loop,
 * so the order of the options does not matter. The first argument that is unknown, lacks its value
 * or is no number ends the reading with an ArgumentException that names it.
 */
using System.Globalization;
using Client.Phone;

namespace Client;

/// <summary>What the command line asks for.</summary>
internal sealed record Options
{
    /// <summary>
    /// Nothing ties this text to the switch in Read or to FramesOfPicture, so a new option or
    /// another count must be written here too. Read does not know the words dump, service and
    /// publish and would throw on them.
    /// </summary>
    public const string Help = """
        run                      the client
        run --list               all that can be opened
        run --open NAME          one thing
            --level N            at a level
            --play NAME          let a player of the page play it: win, lose, lazy, try
            --frames N           end after so many frames; with --shot after 60, or when the end of a game is seen
            --rate N             with so many pictures a second, 60 or less; players and counted frames then see a slower machine
            --until TEXT         end when a message contains the text
            --shot FILE          save a picture of the last frame
            --each N             and one after each N frames, numbered
            --headless           without a window, as fast as it goes
            --data FOLDER        keep all files there
            --service HOST:PORT  get updates there instead of starting a service; encrypted, unless it is this machine
            --phone NAME         as on a phone: plain, notch, camera, old
        run dump FILE [NAME]     print what a bundle holds; also takes a path such as toys/captain
        run service --port N     the small server that everything can be tried on
        run publish FOLDER       make what players get
        """;

    /// <summary>What is fading in or out has done so by then.</summary>
    public const int FramesOfPicture = 60;

    /// <summary>
    /// Used for a picture when a player is named: "--shot a.png" alone ends after 60 frames, with
    /// "--play win" after 240. A count from --frames is kept, and with --until no count is filled
    /// in.
    /// </summary>
    private const int FramesOfEnd = 240;

    public bool List { get; private set; }
    public string? Open { get; private set; }
    public int Level { get; private set; } = 1;
    public string? Play { get; private set; }
    /// <summary>
    /// Null means that no count was asked for or filled in, which differs from 0, a value that
    /// --frames accepts.
    /// </summary>
    public int? Frames { get; private set; }
    /// <summary>
    /// Seconds for one frame, the inverse of --rate: 30 gives about 0.033. The rate is held between
    /// 10 and 60, so 5 counts as 10 and gives 0.1.
    /// </summary>
    public float FrameTime { get; private set; } = Stage.UsualFrame;
    public string? Until { get; private set; }
    public string? Shot { get; private set; }
    public int? Each { get; private set; }
    public bool IsHeadless { get; private set; }
    public string? Data { get; private set; }
    public string Service { get; private set; } = "";
    public PhoneProfile? Phone { get; private set; }

    public static Options Read(string[] args)
    {
        var options = new Options();
        for (var i = 0; i < args.Length; i++)
        {
            // The next option is none: it would become the name of a folder or a picture.
            string Value() => ++i < args.Length && args[i] is not "" && !args[i].StartsWith("--", StringComparison.Ordinal)
                ? args[i]
                : throw new ArgumentException($"{args[i - 1]} needs a value.");
            // Takes digits only: a sign, a space or a number too large for an int is refused. By
            // the time of the message Value has moved the index, so it quotes the value and not
            // the option.
            int Number() => int.TryParse(Value(), NumberStyles.None, CultureInfo.InvariantCulture, out var number)
                ? number
                : throw new ArgumentException($"'{args[i]}' is no number.");
            // The option is read before Value moves the index. With "--level 3 --list" the index
            // goes from 0 to 1 for the 3, and the loop then steps to 2. When an option is
            // repeated, the last one wins.
            switch (args[i])
            {
                case "--list": options.List = true; break;
                case "--open": options.Open = Value(); break;
                case "--level": options.Level = Math.Max(1, Number()); break;
                case "--play": options.Play = Value(); break;
                case "--frames": options.Frames = Number(); break;
                case "--rate": options.FrameTime = 1f / Math.Clamp(Number(), 10, 60); break;
                case "--until": options.Until = Value(); break;
                case "--shot": options.Shot = Value(); break;
                case "--each": options.Each = Math.Max(1, Number()); break;
                case "--headless": options.IsHeadless = true; break;
                case "--data": options.Data = Value(); break;
                case "--service": options.Service = Value(); break;
                case "--phone": options.Phone = PhoneProfile.Find(Value()); break;
                default: throw new ArgumentException($"'{args[i]}' is unknown. --help tells all.");
            }
        }

        // Only a window gives pictures; ./run makes one where there is no screen.
        if (options.Shot != null) options.IsHeadless = false;

        // Nobody can close a window that is only there for a picture.
        if (options is { Shot: not null, Until: null }) options.Frames ??= options.Play == null ? FramesOfPicture : FramesOfEnd;
        return options;
    }
}
