namespace Quib;

/// <summary>Tells those who work for a game that they may stop.</summary>
public sealed class QuibCancellationTokenSource : CancellationTokenSource;

/// <summary>Also for those that nobody can stop: they have no source.</summary>
public static class QuibCancellationTokenSourceEX
{
    public static bool IsOK(this QuibCancellationTokenSource? cts) => !cts.IsCancel();

    public static bool IsCancel(this QuibCancellationTokenSource? cts) => cts is { IsCancellationRequested: true };

    public static CancellationToken GetToken(this QuibCancellationTokenSource? cts) => cts?.Token ?? CancellationToken.None;
}
