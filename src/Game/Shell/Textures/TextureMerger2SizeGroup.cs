using System.Numerics;

namespace Bramblemane.Game;

/// <summary>How fine merged pictures are that are seen from the same distance.</summary>
public sealed class TextureMerger2SizeGroup : DataAsset
{
    /// <summary>Pixels along each side.</summary>
    public int Default = 2;

    protected override void Check(ContentCheck check) =>
        check.Require(Default is >= 2 and <= 2048 && BitOperations.IsPow2(Default), nameof(Default), "it must be 2, 4, 8 ... 2048");
}
