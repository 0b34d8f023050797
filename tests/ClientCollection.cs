namespace Tests;

/// <summary>
/// The client's own classes share state by design, so all tests that touch them belong to this collection and run one after another.
/// </summary>
[CollectionDefinition("client", DisableParallelization = true)]
public sealed class ClientCollection;
