namespace Zuz.Base;

/// <summary>A piece of an answer. The buffer is used again for the next one.</summary>
public class EngineWebRequestReceiveArgs(byte[] data, int length) : EventArgs
{
    public byte[] data = data;
    public int length = length;
}

/// <summary>Turns what the engine tells about a running request into events.</summary>
public class EngineWebDownloadHandler() : RequestReceiver(new byte[BUFFER_SIZE])
{
    public const int BUFFER_SIZE = 16384;

    public event Action? CompleteEvent;
    public event Action<int>? ReceiveDownloadLengthEvent;
    public event EventHandler<EngineWebRequestReceiveArgs>? ReceiveDataEvent;

    protected override bool ReceiveData(byte[] data, int dataLength)
    {
        if (data is null or [])
        {
            Log.Error("CEngineWebRequest ReceivedData null ");
            return false;
        }

        ReceiveDataEvent?.Invoke(this, new(data, dataLength));
        return true;
    }

    protected override void ReceiveContentLength(int contentLength) => ReceiveDownloadLengthEvent?.Invoke(contentLength);

    protected override void CompleteContent() => CompleteEvent?.Invoke();
}
