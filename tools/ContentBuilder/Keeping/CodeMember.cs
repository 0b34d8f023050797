/*
 * Reads the compiled instructions of the methods that share one name in a type, and turns them
 * into a hash and sets of what they refer to. The constructor looks only at names, attributes and
 * signatures; the first request for Key, Origins or one of the sets runs Read, which fills them
 * together. Read works through a queue of methods and writes each body out as text, with names in
 * place of tokens. Follow sorts what a token means into uses, calls, makes and shows. Helpers with
 * '<' in their names are read as a part of this member instead.
 */
using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Text;

namespace ContentBuilder.Keeping;

/// <summary>All methods of one name, with the lambdas, iterators and other helpers that the compiler has made of them.</summary>
internal sealed class CodeMember
{
    /// <summary>In place of a length: the number of something that was compiled, or a list of places to go on at.</summary>
    private const int Token = -1, Ways = -2;

    /// <summary>How many bytes follow each instruction: those of one byte, then those of two.</summary>
    private static readonly int[] Lengths = new int[512];

    /// <summary>
    /// Empty until Read has run, so they are handed out through Known, which waits for it.
    /// </summary>
    private readonly HashSet<CodeMember> uses = [], calls = [];
    private readonly HashSet<CodeType> makes = [], shows = [];
    private readonly MethodDefinitionHandle[] methods;
    private readonly Lazy<UInt128> key;
    private int origins;

    static CodeMember()
    {
        // Instructions of two bytes begin with 0xFE and go into the upper half: 0xFE01 has size 2
        // and lands at 256 + 1 = 257.
        foreach (var code in typeof(OpCodes).GetFields().Select(field => field.GetValue(null)).OfType<OpCode>())
            Lengths[(code.Size - 1) * 256 + (code.Value & 0xFF)] = code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI or OperandType.InlineBrTarget or OperandType.ShortInlineR => 4,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => Ways,
                _ => Token,
            };
    }

    public CodeMember(CodeType type, string name, MethodDefinitionHandle[] methods)
    {
        Type = type;
        Name = name;
        this.methods = methods;
        origins = type.Origin;
        IsVirtual = Array.Exists(methods, method => type.Reader.GetMethodDefinition(method).Attributes.HasFlag(MethodAttributes.Virtual));
        // Constructors begin with a dot and are left out, as they are what brings the object
        // about. Overloads share one member, so a single static one makes this false.
        NeedsObject = name[0] != '.' && type.IsClass
            && Array.TrueForAll(methods, method => !type.Reader.GetMethodDefinition(method).Attributes.HasFlag(MethodAttributes.Static));
        NeedsWorld = name[0] != '.' && !name.StartsWith("set_", StringComparison.Ordinal) && Array.TrueForAll(methods, TakesWorld);
        IsNew = Array.TrueForAll(methods, method => type.Reader.GetMethodDefinition(method).Attributes.HasFlag(MethodAttributes.NewSlot));
        // Reading waits until it is asked for. Read itself never asks for the key of another
        // member, so methods that call each other cannot wait for each other.
        key = new(Read);
    }

    public CodeType Type { get; }
    public string Name { get; }
    public bool IsVirtual { get; }

    /// <summary>It only runs on an object of its type.</summary>
    public bool NeedsObject { get; }

    /// <summary>It only runs when there is a world to hand to it.</summary>
    public bool NeedsWorld { get; }

    /// <summary>It overrides nothing.</summary>
    public bool IsNew { get; }

    public UInt128 Key => key.Value;

    /// <summary>A bit for each assembly in which something was looked up.</summary>
    public int Origins
    {
        get
        {
            // Read adds bits as it goes: without this, only that of the member's own type might be
            // there.
            _ = Key;
            return origins;
        }
    }

    public IReadOnlyCollection<CodeMember> Uses => Known(uses);

    /// <summary>The types of which it may make one, by itself or by something generic.</summary>
    public IReadOnlyCollection<CodeType> Makes => Known(makes);

    /// <summary>Those that it hands over as a <see cref="System.Type"/>, so that anything in them may be found by name.</summary>
    public IReadOnlyCollection<CodeType> Shows => Known(shows);

    /// <summary>Those in whose place an override may run.</summary>
    public IReadOnlyCollection<CodeMember> Calls => Known(calls);

    private bool TakesWorld(MethodDefinitionHandle handle)
    {
        var method = Type.Reader.GetMethodDefinition(handle);
        var types = method.DecodeSignature(new CodeNames(Type.Reader), null).ParameterTypes;
        // Number 0 is the return value, so the type of parameter 1 is at index 0. An optional
        // world does not count, because a call can do without it.
        return method.GetParameters().Select(Type.Reader.GetParameter).Any(parameter => parameter.SequenceNumber > 0
            && types[parameter.SequenceNumber - 1].Text == typeof(World).FullName && !parameter.Attributes.HasFlag(ParameterAttributes.Optional));
    }

    private T Known<T>(T set)
    {
        _ = key.Value;
        return set;
    }

    private UInt128 Read()
    {
        var reader = Type.Reader;
        var text = new StringBuilder($"{Type.Name}::{Name}");
        // New for each member, so that helpers are numbered from 0 here, whatever was read before.
        var names = new CodeNames(reader);
        // What was taken once is not queued again; otherwise a lambda that leads back to itself
        // would keep the loop going for ever.
        var own = new HashSet<MethodDefinitionHandle>();
        var waiting = new Queue<MethodDefinitionHandle>();
        Take(methods);
        while (waiting.TryDequeue(out var handle))
        {
            var method = reader.GetMethodDefinition(handle);
            text.Append('\n').Append(CodeNames.Write(method.DecodeSignature(names, null)));
            names.AddMarks(text, method.GetCustomAttributes());
            // Abstract and external methods have no body, but their signature and marks have gone
            // into the text by now.
            if (method.RelativeVirtualAddress == 0) continue;
            var body = Type.File.GetMethodBody(method.RelativeVirtualAddress);
            if (!body.LocalSignature.IsNil)
                text.AppendJoin(',', reader.GetStandaloneSignature(body.LocalSignature).DecodeLocalSignature(names, null).Select(local => local.Text));
            foreach (var region in body.ExceptionRegions)
                text.Append($"{region.Kind} {region.TryOffset} {region.TryLength} {region.HandlerOffset} {region.HandlerLength} {region.FilterOffset}");
            Read(body.GetILReader());
        }

        return CodeNames.Hash(text);

        void Take(IEnumerable<MethodDefinitionHandle> more)
        {
            foreach (var method in more)
                if (own.Add(method)) waiting.Enqueue(method);
        }

        void Read(BlobReader code)
        {
            while (code.RemainingBytes > 0)
            {
                var number = code.ReadByte() is var first && first == 0xFE ? 256 + code.ReadByte() : first;
                text.Append((char)number);
                var length = Lengths[number];
                // Follow gets the four bytes of the token, and as the length stays negative, the
                // loop below adds nothing. Of an instruction of two bytes only the 0xFE is handed
                // on, which equals none of the codes that Follow asks about.
                if (length == Token) Follow(code.ReadInt32(), (ILOpCode)first);
                else if (length == Ways) length = 4 * code.ReadInt32();
                // A switch with three ways has 3 * 4 = 12 bytes to copy here.
                for (; length > 0; length--) text.Append((char)code.ReadByte());
            }
        }

        void Meet(CodeType type)
        {
            // Closures and iterators are nested types with '<' in their names. Their virtual
            // methods, such as MoveNext, are called through interfaces, so no token would lead to
            // them.
            if (type.Name.Contains("/<")) Take(type.Members.Where(member => member.IsVirtual).SelectMany(member => member.methods));
            else if (type.Name[0] != '<') makes.Add(type);
        }

        void Follow(int token, ILOpCode code)
        {
            // The top byte tells the table: 0x70 is a string literal, which has no entity handle
            // and must be dealt with first.
            if (token >> 24 == 0x70)
            {
                text.Append(reader.GetUserString(MetadataTokens.UserStringHandle(token & 0xFFFFFF))).Append('"');
                return;
            }

            var handle = MetadataTokens.EntityHandle(token);
            var meant = names.Of(handle);
            text.Append(meant.Text).Append('"');
            foreach (var met in meant.Types)
            {
                // A cast or a test needs an object that exists already, so it makes none.
                if (code is ILOpCode.Castclass or ILOpCode.Isinst || CodeType.Of(met) is not { } type) continue;
                Meet(type);
                if (code == ILOpCode.Ldtoken && met[0] != '<') shows.Add(type);
            }

            // A token for a type alone has no member to follow and ends here.
            if (names.Split(handle) is not var (home, name) || CodeType.Of(home) is not { } place || home[0] == '<') return;
            origins |= place.Origins;
            // A struct can come into being without a constructor, so the use of any member counts
            // as making it.
            if (code == ILOpCode.Newobj || place.IsStruct) Meet(place);
            // The body of a helper joins this member's own text. For a name under which no method
            // is found, such as that of a field, the static constructor of its type is used
            // instead.
            if (home.Contains('<') || name.Contains('<')) Take(place.Member(name)?.methods ?? []);
            else if (place.Member(name) is { } found)
            {
                uses.Add(found);
                // Whoever calls the method of his base means no other.
                if (found.IsVirtual && code != ILOpCode.Call) calls.Add(found);
            }
            else if (place.Member(".cctor") is { } beginning) uses.Add(beginning);
        }
    }
}
