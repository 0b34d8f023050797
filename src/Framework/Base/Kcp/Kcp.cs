namespace Zuz.Base;

/// <summary>
/// Carries messages over datagrams that may be lost, doubled or late: all arrive, in order and whole. Tuned for quick answers, not for
/// polite sharing of the line: it sends what was lost as soon as two later segments have arrived. One thread only; the time comes from
/// outside, in milliseconds that may wrap around.
/// </summary>
[NotPatchable, NotForScripts]
public sealed class Kcp(uint conversation, Action<byte[], int> output)
{
    public const int LongestDatagram = 1400;

    public const int LongestPart = LongestDatagram - KcpHead.Size;

    /// <summary>How many segments may be on their way in each direction, and so how many parts a message may have.</summary>
    private const int Window = 32;

    private const int Interval = 10;
    private const int OvertakenTooOften = 2;
    private const uint ShortestTimeout = 30, LongestTimeout = 60_000, FirstTimeout = 200;
    private const uint FirstProbe = 7_000, LastProbe = 120_000;
    private const uint Idle = 1_000;

    private readonly byte[] datagram = new byte[LongestDatagram];
    private readonly Stack<KcpSegment> spares = new();

    // Outwards: waiting for their turn, then under way until they are acknowledged.
    private readonly Queue<KcpSegment> queued = new();
    private readonly List<KcpSegment> underWay = new(Window);
    private uint nextSent;
    private uint firstOpen;

    // Inwards: what came too early, then what is complete up to here.
    private readonly KcpSegment?[] early = new KcpSegment?[Window];
    private readonly Queue<KcpSegment> arrived = new();
    private readonly List<(uint Number, uint Time)> acks = [];
    private uint nextExpected;

    private int filled;
    private uint nextFlush;
    private bool isStarted;
    private bool tellsWindow;
    private uint otherWindow = Window;
    private uint probeAt;
    private uint probePause;
    private float trip;
    private float tripSpread;
    private uint timeout = FirstTimeout;

    private ushort FreeWindow => (ushort)Math.Max(0, Window - arrived.Count);

    /// <returns>False when it is empty or too long for the other side.</returns>
    public bool Send(ReadOnlySpan<byte> message)
    {
        var parts = (message.Length + LongestPart - 1) / LongestPart;
        if (parts is 0 or > Window) return false;
        for (var left = parts - 1; left >= 0; left--)
        {
            var segment = Take();
            segment.Length = Math.Min(LongestPart, message.Length);
            message[..segment.Length].CopyTo(segment.Data);
            message = message[segment.Length..];
            segment.Part = (byte)left;
            segment.IsSent = false;
            segment.Overtaken = 0;
            queued.Enqueue(segment);
        }

        return true;
    }

    /// <summary>Takes a datagram from the other side.</summary>
    /// <returns>False when it makes no sense; what came before the nonsense counts.</returns>
    public bool Input(ReadOnlySpan<byte> data, uint now)
    {
        while (data.Length >= KcpHead.Size)
        {
            var head = KcpHead.Read(data);
            data = data[KcpHead.Size..];
            if (head.Conversation != conversation || head.Length < 0 || head.Length > data.Length) return false;
            var body = data[..head.Length];
            data = data[head.Length..];
            otherWindow = head.Window;
            Confirm(head.Next);
            switch (head.Command)
            {
                case KcpCommand.Push: Store(head, body); break;
                case KcpCommand.Ack: Acknowledge(head, now); break;
                case KcpCommand.AskWindow: tellsWindow = true; break;
                case KcpCommand.TellWindow: break;
                default: return false;
            }
        }

        return data.Length == 0;
    }

    /// <summary>The length of the next whole message; below 0 while there is none. One that can never become whole has no end.</summary>
    public int PeekSize()
    {
        if (!arrived.TryPeek(out var first)) return -1;
        if (first.Part >= Window) return int.MaxValue;
        if (arrived.Count <= first.Part) return -1;
        var size = 0;
        foreach (var segment in arrived)
        {
            size += segment.Length;
            if (segment.Part == 0) break;
        }

        return size;
    }

    /// <returns>The length of the message; below 0 when there is none or it does not fit.</returns>
    public int Recv(Span<byte> buffer)
    {
        var size = PeekSize();
        if (size < 0 || size > buffer.Length) return -1;
        var wasFull = arrived.Count >= Window;
        while (arrived.TryDequeue(out var segment))
        {
            segment.Data.AsSpan(0, segment.Length).CopyTo(buffer);
            buffer = buffer[segment.Length..];
            spares.Push(segment);
            if (segment.Part == 0) break;
        }

        Arrange();
        // The other side waits for this.
        tellsWindow |= wasFull && arrived.Count < Window;
        return size;
    }

    /// <summary>Sends whatever is due.</summary>
    public void Update(uint now)
    {
        if (isStarted && IsBefore(now, nextFlush)) return;
        isStarted = true;
        nextFlush = now + Interval;
        foreach (var (number, time) in acks) Write(KcpCommand.Ack, 0, time, number, []);
        acks.Clear();
        if (tellsWindow) Write(KcpCommand.TellWindow, 0, now, 0, []);
        tellsWindow = false;
        if (MustProbe(now)) Write(KcpCommand.AskWindow, 0, now, 0, []);

        while (nextSent - firstOpen < Math.Min(Window, otherWindow) && queued.TryDequeue(out var segment))
        {
            segment.Number = nextSent++;
            underWay.Add(segment);
        }

        foreach (var segment in underWay)
        {
            if (!segment.IsSent) segment.Timeout = timeout;
            else if (!IsBefore(now, segment.ResendAt))
                segment.Timeout = Math.Min(LongestTimeout, segment.Timeout + Math.Max(segment.Timeout, timeout) / 2);
            else if (segment.Overtaken < OvertakenTooOften) continue;
            segment.IsSent = true;
            segment.SentAt = now;
            segment.ResendAt = now + segment.Timeout;
            segment.Overtaken = 0;
            Write(KcpCommand.Push, segment.Part, now, segment.Number, segment.Data.AsSpan(0, segment.Length));
        }

        Flush();
    }

    /// <summary>When <see cref="Update"/> is needed next, unless something is sent or arrives before.</summary>
    public uint Check(uint now)
    {
        if (!isStarted) return now;
        var isBlocked = nextSent - firstOpen >= Math.Min(Window, otherWindow);
        var next = acks.Count > 0 || tellsWindow || (queued.Count > 0 && !isBlocked) ? nextFlush : now + Idle;
        foreach (var segment in underWay)
        {
            var due = segment.Overtaken >= OvertakenTooOften ? nextFlush : segment.ResendAt;
            if (IsBefore(due, next)) next = due;
        }

        if (IsBefore(next, nextFlush)) next = nextFlush;
        return IsBefore(next, now) ? now : next;
    }

    private static bool IsBefore(uint time, uint other) => (int)(time - other) < 0;

    private KcpSegment Take() => spares.TryPop(out var spare) ? spare : new();

    /// <summary>Everything before a number has arrived on the other side.</summary>
    private void Confirm(uint next)
    {
        var count = 0;
        while (count < underWay.Count && IsBefore(underWay[count].Number, next)) spares.Push(underWay[count++]);
        underWay.RemoveRange(0, count);
        firstOpen = underWay.Count > 0 ? underWay[0].Number : nextSent;
    }

    private void Acknowledge(KcpHead head, uint now)
    {
        if ((int)(now - head.Time) >= 0) Measure(now - head.Time);
        var index = underWay.FindIndex(segment => segment.Number == head.Number);
        if (index < 0) return;
        spares.Push(underWay[index]);
        underWay.RemoveAt(index);
        firstOpen = underWay.Count > 0 ? underWay[0].Number : nextSent;

        // Those that were sent again in the meantime had no chance yet.
        for (var i = 0; i < index; i++)
            if (!IsBefore(head.Time, underWay[i].SentAt)) underWay[i].Overtaken++;
    }

    /// <summary>Learns how long an answer takes, and how much that varies.</summary>
    private void Measure(uint time)
    {
        if (trip == 0)
        {
            trip = time;
            tripSpread = time / 2f;
        }
        else
        {
            tripSpread += (Math.Abs(time - trip) - tripSpread) / 4;
            trip = Math.Max(1, trip + (time - trip) / 8);
        }

        timeout = Math.Clamp((uint)(trip + Math.Max(Interval, 4 * tripSpread)), ShortestTimeout, LongestTimeout);
    }

    private void Store(KcpHead head, ReadOnlySpan<byte> body)
    {
        if (!IsBefore(head.Number, nextExpected + Window)) return;
        // Also for one that is here already: its acknowledgement may have been lost.
        acks.Add((head.Number, head.Time));
        if (IsBefore(head.Number, nextExpected) || early[head.Number % Window] is not null) return;
        var segment = Take();
        segment.Number = head.Number;
        segment.Part = head.Part;
        segment.Length = body.Length;
        // The other side may cut its messages into longer parts.
        if (segment.Data.Length < body.Length) segment.Data = new byte[body.Length];
        body.CopyTo(segment.Data);
        early[head.Number % Window] = segment;
        Arrange();
    }

    private void Arrange()
    {
        while (arrived.Count < Window && early[nextExpected % Window] is { } segment)
        {
            early[nextExpected++ % Window] = null;
            arrived.Enqueue(segment);
        }
    }

    /// <summary>Asks from time to time whether a full window has opened: the word of it may have been lost.</summary>
    private bool MustProbe(uint now)
    {
        if (otherWindow > 0)
        {
            probePause = 0;
            return false;
        }

        if (probePause > 0 && IsBefore(now, probeAt)) return false;
        var isFirst = probePause == 0;
        probePause = isFirst ? FirstProbe : Math.Min(LastProbe, probePause + probePause / 2);
        probeAt = now + probePause;
        return !isFirst;
    }

    private void Write(KcpCommand command, byte part, uint time, uint number, ReadOnlySpan<byte> body)
    {
        if (filled + KcpHead.Size + body.Length > LongestDatagram) Flush();
        new KcpHead(conversation, command, part, FreeWindow, time, number, nextExpected, body.Length).Write(datagram.AsSpan(filled));
        body.CopyTo(datagram.AsSpan(filled + KcpHead.Size));
        filled += KcpHead.Size + body.Length;
    }

    private void Flush()
    {
        if (filled > 0) output(datagram, filled);
        filled = 0;
    }
}
