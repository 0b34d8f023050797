/*
 * Names the shapes, sounds and kinds of screen, and lets DeviceInfo pick the kind from height
 * divided by width: the first row of its table whose range holds the ratio wins and is logged.
 */
namespace DorivUdud;

/// <summary>The shapes that there can be.</summary>
public enum JellyType
{
    Null,
    JellyType_01, JellyType_02, JellyType_03, JellyType_04, JellyType_05, JellyType_06, JellyType_07, JellyType_08, JellyType_09,
    JellyType_10, JellyType_11, JellyType_12, JellyType_13, JellyType_14, JellyType_15, JellyType_16, JellyType_17, JellyType_18,
    JellyType_19, JellyType_20, JellyType_21, JellyType_22, JellyType_23, JellyType_24, JellyType_25, JellyType_26,
}

/// <summary>The places of a level's sounds in its list.</summary>
public enum JellySound
{
    Take,
    Turn,
    Splat,
    Fireworks,
    TooHigh,
    Alarm,
}

public enum DeviceType
{
    iPad,
    Normal,
    AndroidNarrow,
    iPhoneX,
    SuperNarrow,
}

/// <summary>Tells screens apart by their shape.</summary>
public static class DeviceInfo
{
    private static readonly (float Above, float Below, DeviceType Type, string Name)[] Shapes =
    [
        (1.3f, 1.4f, DeviceType.iPad, "iPad"),
        (1.7f, 1.8f, DeviceType.Normal, "iPhone6/7/8"),
        (1.8f, 2.1f, DeviceType.AndroidNarrow, "AndroidNarrow"),
        (2.1f, 2.2f, DeviceType.iPhoneX, "iPhoneX"),
        (2.2f, float.PositiveInfinity, DeviceType.SuperNarrow, "SuperNarrow"),
    ];

    public static DeviceType CurrentDevice(Vector2 screen)
    {
        var ratio = screen.Y / screen.X;
        foreach (var (above, below, type, name) in Shapes)
        {
            // Both bounds lie outside the range. A screen of 750 by 1334 has 1.78 and is Normal,
            // while 1.5 lies in no row and ends as Normal too, but without a log line.
            if (ratio <= above || ratio >= below) continue;
            Log.Info(name);
            return type;
        }

        return DeviceType.Normal;
    }
}
