namespace Engine;

/// <summary>Takes the answer of a request piece by piece, on the game thread.</summary>
/// <param name="buffer">Each piece comes in it, so what must last has to be copied.</param>
public abstract class RequestReceiver(byte[] buffer)
{
    internal byte[] Buffer => buffer;

    /// <summary>The length that the server announced, before the first piece; not called when it announces none.</summary>
    protected virtual void ReceiveContentLength(int contentLength) { }

    /// <returns>False stops the request.</returns>
    protected virtual bool ReceiveData(byte[] data, int dataLength) => true;

    /// <summary>Everything is there.</summary>
    protected virtual void CompleteContent() { }

    internal void CallLength(long length) => ReceiveContentLength((int)Math.Min(length, int.MaxValue));

    internal bool CallData(int count) => ReceiveData(buffer, count);

    internal void CallComplete() => CompleteContent();
}
