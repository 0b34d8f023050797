/*
 * Opens, uses and closes the connection of a request, in a blocking and a callback style over the
 * same socket and stream. Open connects through Gateway and lets Secure, supplied by the subclass,
 * wrap the stream; sending and receiving need that stream. The callback variants go through Start
 * to Complete, which runs the operation under a time limit, stores its result in m_asyncObject or
 * the error fields, and then calls back. That object is shared, so only one such operation may be
 * under way at a time.
 */
using System.Net.Sockets;

namespace Zuz.Base;

/// <summary>What travels with an operation that ends in a callback.</summary>
public class WebRequestAsyncObject
{
    public Uri? Uri { get; set; }
    public AsyncCallback? Callback { get; set; }

    /// <summary>Bytes moved by the last send or receive; 0 after a failure.</summary>
    public int RetLength { get; set; }
}

/// <summary>
/// The connection of one request. The blocking operations throw; those with a callback call it exactly once
/// and leave what went wrong in <see cref="GetErrorCode"/>.
/// </summary>
public abstract class WebRequest
{
    /// <summary>
    /// In seconds. Callback operations read it anew each time, while blocking reads and writes keep
    /// what Open gave the socket.
    /// </summary>
    protected int m_nTimeout = 5;
    protected int m_nErrorCode;
    protected string? m_strError;
    protected WebRequestAsyncObject m_asyncObject = new();
    private readonly Pace pace = new();
    private Socket? socket;
    private Stream? stream;

    public int RetLength => m_asyncObject.RetLength;

    public virtual bool Connect(Uri uri, Task task)
    {
        // One limit spans connecting and securing; waiting on the task this way rethrows the error
        // itself, not an AggregateException.
        using (var limit = new CancellationTokenSource(TimeSpan.FromSeconds(m_nTimeout)))
            Open(uri, limit.Token).GetAwaiter().GetResult();
        return socket!.Connected;
    }

    public virtual int SendData(byte[] data, int offset, int size)
    {
        Opened.Write(data, offset, size);
        return size;
    }

    /// <returns>0 when the other side has closed the connection.</returns>
    public virtual int RecvData(byte[] buffer, int offset, int size) => pace.Count(Opened.Read(buffer, offset, size));

    public virtual bool Connect(Uri uri, Task task, AsyncCallback callback)
    {
        m_asyncObject = new() { Uri = uri };
        return Start(callback, async token =>
        {
            await Open(uri, token).ConfigureAwait(false);
            return 0;
        });
    }

    /// <summary>
    /// Without a connection it returns false and records the error, and the callback is not called.
    /// </summary>
    public virtual bool SendData(byte[] data, int offset, int size, AsyncCallback callback) => stream is { } opened
        ? Start(callback, async token =>
        {
            await opened.WriteAsync(data.AsMemory(offset, size), token).ConfigureAwait(false);
            return size;
        })
        : Refuse();

    /// <summary>
    /// Counting within the operation makes a TimeoutException from Pace end in the callback like
    /// other failures.
    /// </summary>
    public virtual bool RecvData(byte[] buffer, int offset, int size, AsyncCallback callback) => stream is { } opened
        ? Start(callback, async token => pace.Count(await opened.ReadAsync(buffer.AsMemory(offset, size), token).ConfigureAwait(false)))
        : Refuse();

    public virtual void Close()
    {
        // The NetworkStream does not own the socket, so both are disposed.
        stream?.Dispose();
        stream = null;
        socket?.Dispose();
        // Read the error before closing; it is gone afterwards.
        m_nErrorCode = 0;
        m_strError = null;
    }

    public void SetTimeout(int nTimeout) => m_nTimeout = nTimeout;

    public int GetErrorCode() => m_nErrorCode;

    public string? GetErrorDesc() => m_strError;

    private Stream Opened => stream ?? throw new InvalidOperationException("Not connected.");

    /// <summary>Puts onto the open connection what the scheme needs.</summary>
    protected abstract System.Threading.Tasks.Task<Stream> Secure(Stream connection, Uri uri, CancellationToken limit);

    private async System.Threading.Tasks.Task Open(Uri uri, CancellationToken limit)
    {
        try
        {
            // Stored before the handshake, so Close can dispose it if securing fails.
            socket = await Gateway.Open(uri, limit).ConfigureAwait(false);
            socket.SendTimeout = m_nTimeout * 1000;
            socket.ReceiveTimeout = m_nTimeout * 1000;
            stream = await Secure(new NetworkStream(socket), uri, limit).ConfigureAwait(false);
        }
        catch (OperationCanceledException) when (limit.IsCancellationRequested)
        {
            // Callers are told of a timeout as a socket failure, not as a cancellation.
            throw new SocketException((int)SocketError.TimedOut);
        }
    }

    /// <summary>Runs it elsewhere, always: a callback that starts the next operation must not pile up on this stack.</summary>
    private bool Start(AsyncCallback callback, Func<CancellationToken, System.Threading.Tasks.Task<int>> operation)
    {
        m_asyncObject.Callback = callback;
        _ = System.Threading.Tasks.Task.Run(() => Complete(m_asyncObject, operation));
        return true;
    }

    private async System.Threading.Tasks.Task Complete(WebRequestAsyncObject state,
        Func<CancellationToken, System.Threading.Tasks.Task<int>> operation)
    {
        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(m_nTimeout));
        try
        {
            state.RetLength = await operation(limit.Token).ConfigureAwait(false);
        }
        catch (Exception error)
        {
            state.RetLength = 0;
            Record(error is OperationCanceledException ? new SocketException((int)SocketError.TimedOut) : error);
        }

        // A finished task serves as the IAsyncResult, with the shared object as its AsyncState.
        var result = new TaskCompletionSource(state);
        result.SetResult();
        state.Callback!(result.Task);
    }

    private bool Refuse()
    {
        Record(new InvalidOperationException("Not connected."));
        return false;
    }

    private void Record(Exception error)
    {
        // Stream errors often wrap the socket's. Its number is kept if found; others, such as a
        // TimeoutException, become -9 with their own message.
        var cause = error as SocketException ?? error.InnerException as SocketException;
        (m_nErrorCode, m_strError) = cause is null ? ((int)WEB_REQ_CODE.Exception, error.Message) : (cause.ErrorCode, cause.Message);
    }
}
