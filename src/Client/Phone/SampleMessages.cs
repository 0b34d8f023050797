using Zuz.Base;
using Zuz.Script;

namespace Client.Phone;

/// <summary>
/// Stands in for the service that sends letters to phones: one comes when the player has been away for the first time, others whenever somebody
/// asks the phone for a trial.
/// </summary>
internal static class SampleMessages
{
    private static readonly (string Title, string Text)[] Letters =
    [
        ("The camp missed you", "While you were away the sheep has learned to salute."),
        ("A letter from the captain", "Soup at six. Bring your own spoon."),
        ("A letter from the duck", "I am not lost. I am on holiday. Gerald"),
    ];

    public static void Install(Device device)
    {
        var count = 0;
        FirebaseLuaBridge.HandleStart = () => FirebaseLuaBridge.OnTokenReceived(device.Model);
        device.Phone.On("sendTrialMessage", _ => Send(count++));
        device.Paused += isAway =>
        {
            if (!isAway && count == 0) Send(count++);
        };
    }

    /// <summary>It comes from outside, in the middle of nothing.</summary>
    private static object? Send(int number)
    {
        var (title, text) = Letters[number % Letters.Length];
        MainThread.Instance.World.Post(() => FirebaseLuaBridge.OnMessageReceived(title, text, "camp", "", ""));
        return null;
    }
}
