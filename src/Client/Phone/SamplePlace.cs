using System.Collections;
using Zuz.Base;

namespace Client.Phone;

/// <summary>Stands in for the part of a phone that finds out where it is. It asks the player first, and then guesses by the clock.</summary>
internal static class SamplePlace
{
    private const float SearchTime = 1.2f, Latitude = 45, DegreesPerHour = 15;

    public static void Install(Device device)
    {
        var finder = device.PlaceFinder;
        var screen = new PhoneScreen();
        finder.Search = (_, _) => MainThread.Instance.StartRoutine(Find(finder));
        device.Phone.On("requestPlacePermission", _ =>
        {
            screen.Ask("Where are you?", "May the game know roughly where you are?", "compass",
                [("Yes", () => finder.IsAllowed = true), ("No", () => finder.IsAllowed = false)]);
            return null;
        });
    }

    private static IEnumerator Find(PlaceFinder finder)
    {
        yield return SearchTime;
        finder.Place = new(Latitude, (float)TimeZoneInfo.Local.BaseUtcOffset.TotalHours * DegreesPerHour);
        finder.State = PlaceFinderState.Running;
    }
}
