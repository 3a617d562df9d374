import { Component, type ReactNode } from 'react';

import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { reportError } from '@/platform/crashReporter';

type Props = { children: ReactNode };

/** A fault in drawing one screen would take the whole application away, with the bill that lies below it. */
export class ScreenBoundary extends Component<Props, { isBroken: boolean }> {
  override state = { isBroken: false };

  static getDerivedStateFromError = () => ({ isBroken: true });

  override componentDidCatch(error: unknown) {
    reportError(error);
  }

  override render() {
    if (!this.state.isBroken) return this.props.children;
    return (
      <MoleculeScreen>
        <MoleculeTryAgain message="Something went wrong" onTryAgain={() => this.setState({ isBroken: false })} />
      </MoleculeScreen>
    );
  }
}
