namespace Zuz.Base;

/// <summary>A connection to the game server. It tells its <see cref="ISocketSink"/> what happens.</summary>
public interface ISocketClient
{
    void CreateConnection(string serverAddress, int port);
    void SetSink(ISocketSink? sink);
    void SetSocketID(uint nSocketID);
    void Send(QueueNode<NetData> node);
    void Disconnect();
    void Close();

    /// <summary>Nothing of it is at work any more.</summary>
    bool CanClose();

    void Update();
}
