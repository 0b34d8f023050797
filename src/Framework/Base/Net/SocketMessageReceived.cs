/*
 * Carries one packet as event data, sharing the caller's array instead of copying it.
 */
namespace Zuz.Base;

public class SocketMessageReceived(ushort packetId, byte[] data, ushort dataSize) : EventArgs
{
    public ushort PacketID { get; set; } = packetId;
    public byte[] Message { get; set; } = data;
    public ushort Length { get; set; } = dataSize;
}
